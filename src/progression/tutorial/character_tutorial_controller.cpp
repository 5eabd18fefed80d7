/*
 * Registers the character screen's tutorial component; its methods are inline in the header.
 */
#include "progression/tutorial/character_tutorial_controller.h"

namespace game {

CLASS(CharacterTutorialController);

}  // namespace game
