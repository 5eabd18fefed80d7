#include "progression/tutorial/gadgets_tutorial_controller.h"

#include "engine/content/describe.h"

namespace game {

CLASS(GadgetsTutorialController);

}  // namespace game
