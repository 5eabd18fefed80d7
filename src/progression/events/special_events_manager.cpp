#include "progression/events/special_events_manager.h"

namespace game {

CLASS(SpecialEventsManager);

}  // namespace game
