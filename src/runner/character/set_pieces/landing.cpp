#include "runner/character/set_pieces/landing.h"

#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"

namespace game {

void Landing::OnLandingStart() {
  Enter();
  Run().runnerInputController->DisableWhile(noSwipes_);
}

}  // namespace game
