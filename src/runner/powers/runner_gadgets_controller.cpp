#include "runner/powers/runner_gadgets_controller.h"

namespace game {

CLASS(RunnerGadgetsController);

}  // namespace game
