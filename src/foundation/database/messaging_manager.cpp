#include "foundation/database/messaging_manager.h"

#include "foundation/common/app_plugin.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kFirstSynced = "MessagingManager.FirstSynced";

}  // namespace

void MessagingManager::Init() { firstSynced_ = UserPrefs::GetBool(kFirstSynced); }

void MessagingManager::LoadMessages(const TaskFeedback<std::vector<InboxMessage>>& feedback) {
  messagingWorker->PostLoadMessages(feedback);
}
void MessagingManager::AddNewMessage(const Message& message, Feedback<bool> feedback) {
  AddNewMessages({InboxMessage(message)}, feedback);
}
void MessagingManager::AddNewMessages(std::vector<InboxMessage> messages, Feedback<bool> feedback) {
  messagingWorker->PostAddNewMessages(std::move(messages), feedback);
}

void MessagingManager::SendMessage(const std::string& senderName, const std::string& recipient,
                                   const std::string& recipientLanguageCode, const std::string& text,
                                   const Payload& payload, Feedback<Null> feedback) {
  SendMessage(
      Message(Message::kNoId, DateTime::UtcNow(), recipient, senderName, recipientLanguageCode, text, payload, true),
      feedback);
}
void MessagingManager::SendMessage(const Message& message, Feedback<Null> feedback) {
  messagingWorker->PostSendMessage(message, feedback);
}

void MessagingManager::DeleteMessage(const std::string& id, bool putInTrash, Feedback<bool> feedback) {
  messagingWorker->PostDeleteMessage(id, putInTrash, feedback);
}
void MessagingManager::SetMessageAsRead(Message& message, bool read, Feedback<bool> feedback) {
  message.Read = read;
  SetMessageAsRead(message.Id, read, feedback);
}
void MessagingManager::SetMessagePayload(Message& message, const Payload& payload, Feedback<bool> feedback) {
  message.Payload = payload;
  SetMessagePayload(message.Id, payload, feedback);
}

void MessagingManager::SetMessageAsRead(const std::string& id, bool read, Feedback<bool> feedback) {
  messagingWorker->PostSetMessageAsRead(id, read, feedback);
}
void MessagingManager::SetMessagePayload(const std::string& id, const Payload& payload, Feedback<bool> feedback) {
  messagingWorker->PostSetMessagePayload(id, payload, feedback);
}

void MessagingManager::SyncMessages(bool force, Feedback<bool> feedback) {
  isForceMode_ |= force;
  force = isForceMode_;
  const TaskFeedback<bool> report = feedback ? *feedback : TaskFeedback<bool>();
  using enum EInProgressSyncType;
  if (inProgressSyncType_ == Forced || (inProgressSyncType_ == Normal && !force)) {
    report.OnStart();
    report.OnCancel();
    return;
  }
  inProgressSyncType_ = force ? Forced : Normal;
  const TaskFeedback<bool> inner(report.OnStart,
                                 {this,
                                  [this, report] {
                                    inProgressSyncType_ = None;
                                    report.OnCancel();
                                  }},
                                 {this,
                                  [this, report](bool newMessages) {
                                    isForceMode_ = false;
                                    inProgressSyncType_ = None;
                                    ChangeFirstSynced(true);
                                    report.OnFinish(newMessages);
                                  }},
                                 {this, [this, report](std::exception_ptr error) {
                                    inProgressSyncType_ = None;
                                    report.OnError(error);
                                  }});
  messagingWorker->PostSyncMessages(AppPlugin::ServerBaseUrl(), force, !firstSynced_, &inner);
}

void MessagingManager::ChangeFirstSynced(bool value) {
  if (value == firstSynced_) return;
  firstSynced_ = value;
  UserPrefs::SetBool(kFirstSynced, value);
  UserPrefs::SaveDelayed();
}

}  // namespace game
