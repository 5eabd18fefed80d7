#include "runner/effects/performance_manager.h"

namespace game {

CLASS(PerformanceManager);

}  // namespace game
