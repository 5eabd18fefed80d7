#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace game {

class EventBus;

// Mail from the device's own composer. Here nothing is sent.
class EmailPlugin : public engine::Component {
 public:
  struct CompletionId {
    static constexpr const char* Sent = "SENT";
    static constexpr const char* SavedAsDraft = "DRAFT";
    static constexpr const char* Canceled = "CANCELED";
    static constexpr const char* Failed = "FAILED";
  };
  using Paths = std::vector<std::string>;

  bool CanSendEmail() const { return true; }
  void StartSendingEmail(const std::string& /*to*/, const std::string& /*subject*/, const std::string& /*body*/,
                         const Paths& /*attachments*/) {}
  void StartSendingLogsViaEmail(const std::string& /*to*/, const std::string& /*subject*/, const std::string& /*body*/,
                                const Paths& /*attachments*/) {}

  engine::Ref<EventBus> eventBus;
  void OnEmailSent(std::string completionId);  // a message of the device side
};

}  // namespace game
