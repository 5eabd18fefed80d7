#pragma once
// The messages between players, as the app's screens would use them: on the main thread, with answers that come later.
#include <memory>
#include <string>

#include "foundation/common/enums.h"
#include "foundation/database/messaging_worker.h"

namespace game {

// Unused in this edition.
class MessagingManager : public engine::Object {
 public:
  template <class V>
  using Feedback = MessagingWorker::Feedback<V>;
  using Payload = std::optional<std::string>;

  void Init();
  bool FirstSynced() const { return firstSynced_; }  // this installation has exchanged messages once

  void LoadMessages(const TaskFeedback<std::vector<InboxMessage>>& feedback);
  void AddNewMessage(const Message& message, Feedback<bool> feedback = nullptr);
  void AddNewMessages(std::vector<InboxMessage> messages, Feedback<bool> feedback = nullptr);
  void SendMessage(const std::string& senderName, const std::string& recipient,
                   const std::string& recipientLanguageCode, const std::string& text, const Payload& payload,
                   Feedback<Null> feedback = nullptr);
  void SendMessage(const Message& message, Feedback<Null> feedback = nullptr);  // with the next synchronisation
  void DeleteMessage(const std::string& id, bool putInTrash, Feedback<bool> feedback = nullptr);
  void SetMessageAsRead(Message& message, bool read, Feedback<bool> feedback = nullptr);
  void SetMessagePayload(Message& message, const Payload& payload, Feedback<bool> feedback = nullptr);
  void SetMessageAsRead(const std::string& id, bool read, Feedback<bool> feedback = nullptr);
  void SetMessagePayload(const std::string& id, const Payload& payload, Feedback<bool> feedback = nullptr);

  // Finishes with whether there are new messages. A forced one asks the server even when there is nothing to tell it;
  // until one of them succeeds every later one is forced, too.
  void SyncMessages(bool force, Feedback<bool> feedback = nullptr);

  std::shared_ptr<MessagingWorker> messagingWorker;  // set by the owner, initialised

 private:
  void ChangeFirstSynced(bool value);

  bool isForceMode_ = false;
  EInProgressSyncType inProgressSyncType_ = EInProgressSyncType::None;
  bool firstSynced_ = false;
};

}  // namespace game
