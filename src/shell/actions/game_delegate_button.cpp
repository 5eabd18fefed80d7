/*
 * Holds just the CLASS line, as the methods are inline.
 */
#include "shell/actions/game_delegate_button.h"

namespace game {

CLASS(GameDelegateButton);

}  // namespace game
