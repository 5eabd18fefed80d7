#include "foundation/common/email_plugin.h"

#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"

namespace game {

CLASS(EmailPlugin).Call("_OnEmailSent", &EmailPlugin::OnEmailSent);

void EmailPlugin::OnEmailSent(std::string completionId) {
  if (eventBus) eventBus->FireEvent(CommonEvents::EMAIL_COMPLETION, completionId);
}

}  // namespace game
