#include "home/builder/builder_manager.h"

namespace game {

CLASS(BuilderManager);

}  // namespace game
