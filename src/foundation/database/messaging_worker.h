#pragma once
// Does the messaging's slow half: the database on a thread of its own, the exchange with the server on another. Reports
// come back to the thread that asked, which needs a looper. Its owner holds it by a shared pointer: an exchange that
// runs keeps it alive.
#include <memory>
#include <string>
#include <vector>

#include "engine/text/json.h"
#include "foundation/database/messaging_database.h"
#include "foundation/threading/task_feedback.h"
#include "foundation/threading/thread_executor.h"
#include "foundation/util/pair.h"

namespace game {

// Unused in this edition.
class MessagingWorker : public std::enable_shared_from_this<MessagingWorker> {
 public:
  template <class V>
  using Feedback = const TaskFeedback<V>*;  // null: nobody wants to know
  using Outgoing = std::vector<OutboxMessage>;
  using Deleted = std::vector<TrashMessage>;
  using Incoming = std::vector<InboxMessage>;

  virtual ~MessagingWorker() = default;
  void Init();

  void PostLoadMessages(const TaskFeedback<Incoming>& feedback);
  void PostAddNewMessages(Incoming messages, Feedback<bool> feedback);
  void PostSendMessage(const Message& message, Feedback<Null> feedback);
  void PostDeleteMessage(const std::string& id, bool putInTrash, Feedback<bool> feedback);
  void PostSetMessageAsRead(const std::string& id, bool read, Feedback<bool> feedback);
  void PostSetMessagePayload(const std::string& id, const std::optional<std::string>& payload, Feedback<bool> feedback);
  // Finishes with whether there are new messages. Unless forced it cancels when there is nothing to tell the server.
  void PostSyncMessages(const std::string& serverBaseUrl, bool force, bool deleteAllIncoming, Feedback<bool> feedback);

  engine::Ref<MainExecutor> mainExecutor;  // makes the requests
  std::string SignatureMagic;              // the secret shared with the server; from content/settings/messaging.json
  int SendTimeoutMs = 30000;
  int SleepMs = 1000;  // of the thread, between two looks at its queue

 protected:
  // What the server has for this player. Throws when it can't be asked or answers nonsense.
  virtual Incoming SendAndRequestFromBackend(const Outgoing& outgoing, const Deleted& deleted,
                                             const std::string& serverBaseUrl, const std::string& uid);
  std::string RequestBody(const Outgoing& outgoing, const Deleted& deleted) const;
  static Incoming ReadAnswer(std::string_view body);  // without messages that have no usable id or sender

 private:
  template <class V, class Step>
  void Post(Feedback<V> feedback, std::string_view failure, Step step);
  template <class V>
  static TaskFeedback<V> Reporting(Feedback<V> feedback);
  void PostJob(Action job);
  void CloseLater();
  void Failed(std::string_view what, const std::exception& error);

  Pair<Outgoing, Deleted> LoadOutgoingAndDeletedMessages();
  void RemoveSentOutgoingAndDeletedMessages(const Outgoing& outgoing, const Deleted& deleted);
  int SaveFetchedIncomingMessages(Incoming& messages);
  void DeleteFetchedIncomingMessages(const Incoming& messages);
  bool Store(Incoming& fetched, bool deleteAllIncoming);
  engine::Json ConvertMessageToJson(const OutboxMessage& message) const;

  std::string appId_, appVersion_, libVersion_, platform_, languageCode_, userAgentName_;
  std::unique_ptr<MessagingDatabase> database_;
  Action dbCloser_;
  std::unique_ptr<ThreadExecutor> executor_;  // ends before what it works with
};

}  // namespace game
