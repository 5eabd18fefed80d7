/*
 * Runs the work on inbox, outbox and trash as jobs on one database thread and hands each result or
 * exception to the caller's feedback. A synchronisation has three stages: a job loads what waits
 * to be sent, another thread makes the request, and a second job removes what was sent and stores
 * what came back. Other jobs may run between those stages, so the last one removes just the rows
 * the first one loaded. Init must come before any post, as it makes the database and the executor.
 */
#include "foundation/database/messaging_worker.h"

#include <algorithm>

#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "foundation/common/app_plugin.h"
#include "foundation/common/rest_call.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/crypto_utils.h"
#include "foundation/util/simple_json_utils.h"
#include "foundation/util/time_utils.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kTag = "MessagingWorker";  // the thread's name, too
constexpr const char* kSettings = "settings/messaging";
constexpr double kDbCloseAfterSecs = 60;
constexpr const char* kRestPath = "/rest/messenger/v2/users/";

// The 36-character form in lower case; nothing when it is no GUID.
std::optional<std::string> ReadGuid(const Json& node) {
  std::string guid = ScalarText(node);
  if (guid.size() != 36) return std::nullopt;
  for (size_t i = 0; i < guid.size(); ++i) {
    const bool hyphen = i == 8 || i == 13 || i == 18 || i == 23;
    if (hyphen ? guid[i] != '-' : !std::isxdigit(static_cast<unsigned char>(guid[i]))) return std::nullopt;
    // One spelling for each id lets the stored and the fetched ones be compared as text.
    guid[i] = char(std::tolower(static_cast<unsigned char>(guid[i])));
  }
  return guid;
}

// The bounds are the first and last tick of DateTime in milliseconds from the Unix epoch, at
// 10'000 ticks a millisecond. Clamping to them keeps an absurd number from the server from
// overflowing the conversion.
DateTime ReadTime(const Json& node) {
  int64_t millis = 0;
  ParseNumber(ScalarText(node), millis);
  constexpr int64_t first = -DateTime::kUnixEpoch / 10'000,
                    last = (DateTime::kLastTick - DateTime::kUnixEpoch) / 10'000;
  return TimeUtils::ToDateTime(std::clamp(millis, first, last));
}

// Gives nothing for an unusable id or a sender without text; ReadAnswer then skips that message
// and keeps the others.
std::optional<InboxMessage> ConvertJsonToMessage(const Json& node) {
  const std::optional<std::string> id = ReadGuid(node["id"]);
  std::string from = ScalarText(node["from"]);
  if (!id || *id == Message::kNoId || !StringUtils::HasText(from)) return std::nullopt;
  std::optional<std::string> payload;
  // Kept as JSON text whatever its shape, which ConvertMessageToJson can parse back. A null leaves
  // the message without a payload.
  if (const Json& data = node["payload"]; !data.IsNull()) payload = WriteQuotedJson(data);
  return InboxMessage({*id, ReadTime(node["timestamp"]), std::move(from), ScalarText(node["fromName"]),
                       ScalarText(node["fromLanguageCode"]), ScalarText(node["text"]), std::move(payload), false},
                      ReadTime(node["serverTimestamp"]));
}

}  // namespace

// Copies the app's values once, so that the request, built on another thread, needn't ask
// AppPlugin. Only the player's id is read anew, by each PostSyncMessages.
void MessagingWorker::Init() {
  appId_ = AppPlugin::AppId();
  appVersion_ = AppPlugin::AppVersion();
  libVersion_ = AppPlugin::LibraryVersion();
  platform_ = AppPlugin::Platform();
  languageCode_ = AppPlugin::LanguageCode();
  userAgentName_ = AppPlugin::UserAgentName();
  const Json* settings = Resources::Exists(kSettings) ? ContentDocument(kSettings) : nullptr;
  if (settings) SignatureMagic = (*settings)["SignatureMagic"].AsText();
  database_ = std::make_unique<MessagingDatabase>();
  // One action is kept for good, because RemoveAllSchedules finds the planned closing by it.
  dbCloser_ = {nullptr, [this] { database_->Close(); }};
  executor_ = std::make_unique<ThreadExecutor>(kTag);
  executor_->SetSleepMillis(SleepMs);
}

// --- jobs on the database ---

template <class V>
TaskFeedback<V> MessagingWorker::Reporting(Feedback<V> feedback) {
  // Runs on the asking thread, before the job is queued, so that the wrapper can bring the reports
  // back there. A null pointer becomes an empty feedback, and the jobs report to it without a
  // check.
  if (feedback) return ExecutorTaskFeedbackWrapper<V>(*feedback);
  return {};
}

// Takes a planned closing off the schedule first, so that the database isn't closed just ahead of
// a job that needs it.
void MessagingWorker::PostJob(Action job) {
  executor_->RemoveAllSchedules(dbCloser_);
  executor_->Post(std::move(job));
}

// Keeps at most one closing planned: after jobs that finish at second 0 and second 40, with none
// following, the database closes at second 100.
void MessagingWorker::CloseLater() {
  executor_->RemoveAllSchedules(dbCloser_);
  executor_->PostDelayed(dbCloser_, kDbCloseAfterSecs);
}

// Closes the database at once instead of after the delay, on the thread that calls. Call it from
// jobs of the executor only, as the database belongs to that thread.
void MessagingWorker::Failed(std::string_view what, const std::exception& error) {
  BlLog::ErrorT(kTag, error, what);
  dbCloser_();
}

// The frame of the simple jobs: the step runs in one transaction on the database thread. The
// failure text is held as a view until then, so pass a literal or something that lives as long.
template <class V, class Step>
void MessagingWorker::Post(Feedback<V> feedback, std::string_view failure, Step step) {
  PostJob({nullptr, [this, report = Reporting<V>(feedback), failure, step]() mutable {
             report.OnStart();
             try {
               // The transaction has ended before OnFinish, so whoever hears the result finds it
               // stored.
               V result = database_->ExecuteInTransaction(step);
               report.OnFinish(std::move(result));
               CloseLater();
             } catch (const std::exception& error) {
               Failed(failure, error);
               report.OnError(std::current_exception());
             }
           }});
}

void MessagingWorker::PostLoadMessages(const TaskFeedback<Incoming>& feedback) {
  Post<Incoming>(&feedback, "Error loading inbox from DB",
                 [this](Database& database) { return database_->InboxDao.LoadAll(database); });
}

void MessagingWorker::PostAddNewMessages(Incoming messages, Feedback<bool> feedback) {
  // Nothing to store needs no job: the feedback hears start and cancel before this call returns.
  if (messages.empty()) {
    if (!feedback) return;
    feedback->OnStart();
    feedback->OnCancel();
    return;
  }
  Post<bool>(feedback, "Error adding inbox messages to DB", [this, messages = std::move(messages)](Database&) mutable {
    // This opens a transaction inside the one Post has begun, so ExecuteInTransaction has to allow
    // nesting. The answer is true as soon as one message was new.
    return SaveFetchedIncomingMessages(messages) > 0;
  });
}

// Fills the outbox only; the message stays there until a synchronisation has sent it.
void MessagingWorker::PostSendMessage(const Message& message, Feedback<Null> feedback) {
  Post<Null>(feedback, "Error saving outgoing message to DB",
             [this, outgoing = OutboxMessage(message)](Database& database) mutable {
               database_->OutboxDao.Save(database, outgoing);
               return Null();
             });
}

void MessagingWorker::PostDeleteMessage(const std::string& id, bool putInTrash, Feedback<bool> feedback) {
  Post<bool>(feedback, "Error while deleting messages from DB", [this, id, putInTrash](Database& database) {
    std::optional<InboxMessage> message = database_->InboxDao.Load(database, id);
    if (!message) return false;
    database_->InboxDao.Delete(database, id);
    TrashMessage trash(std::move(*message));
    // The trash row tells the server of the deletion at the next synchronisation and until then
    // keeps a fetched copy out of the inbox. Without it the message comes back if the server sends
    // it again.
    if (putInTrash) database_->TrashDao.Save(database, trash);
    return true;
  });
}

void MessagingWorker::PostSetMessageAsRead(const std::string& id, bool read, Feedback<bool> feedback) {
  Post<bool>(feedback, "Error saving message to DB", [this, id, read](Database& database) {
    std::optional<InboxMessage> message = database_->InboxDao.Load(database, id);
    // An unknown id and an unchanged flag both answer false, without a write.
    if (!message || message->Read == read) return false;
    message->Read = read;
    return database_->InboxDao.Save(database, *message);
  });
}

void MessagingWorker::PostSetMessagePayload(const std::string& id, const std::optional<std::string>& payload,
                                            Feedback<bool> feedback) {
  Post<bool>(feedback, "Error saving message to DB", [this, id, payload](Database& database) {
    std::optional<InboxMessage> message = database_->InboxDao.Load(database, id);
    if (!message || message->Payload == payload) return false;
    message->Payload = payload;
    return database_->InboxDao.Save(database, *message);
  });
}

Pair<MessagingWorker::Outgoing, MessagingWorker::Deleted> MessagingWorker::LoadOutgoingAndDeletedMessages() {
  return database_->ExecuteInTransaction([this](Database& database) {
    return Pair<Outgoing, Deleted>{database_->OutboxDao.LoadAll(database), database_->TrashDao.LoadAll(database)};
  });
}

// Deletes by id instead of emptying the tables: a message written or deleted while the request ran
// stays for the next synchronisation.
void MessagingWorker::RemoveSentOutgoingAndDeletedMessages(const Outgoing& outgoing, const Deleted& deleted) {
  database_->ExecuteInTransaction([&](Database& database) {
    for (const Message& message : outgoing) database_->OutboxDao.Delete(database, message.Id);
    for (const Message& message : deleted) database_->TrashDao.Delete(database, message.Id);
  });
}

int MessagingWorker::SaveFetchedIncomingMessages(Incoming& messages) {
  return database_->ExecuteInTransaction([&](Database& database) {
    int saved = 0;
    for (InboxMessage& message : messages) {
      // Skips what the player has deleted or already has, also an id that comes twice in one
      // answer. Of three messages, one in the trash and one in the inbox, one is saved and the
      // result is 1.
      if (database_->TrashDao.Load(database, message.Id) || database_->InboxDao.Load(database, message.Id)) continue;
      saved += database_->InboxDao.Save(database, message);
    }
    return saved;
  });
}

// Puts the messages straight into the trash, past the inbox, so that the next synchronisation asks
// the server to delete them.
void MessagingWorker::DeleteFetchedIncomingMessages(const Incoming& messages) {
  database_->ExecuteInTransaction([&](Database& database) {
    for (const InboxMessage& message : messages) {
      TrashMessage trash(message);
      database_->TrashDao.Save(database, trash);
    }
  });
}

// --- the exchange with the server ---

void MessagingWorker::PostSyncMessages(const std::string& serverBaseUrl, bool force, bool deleteAllIncoming,
                                       Feedback<bool> feedback) {
  auto report = Reporting<bool>(feedback);
  // The last stage, on the database thread. Its two steps fail separately: rows that couldn't be
  // removed are sent again next time, and the fetched messages are still stored.
  auto store = [this, report, deleteAllIncoming](const Outgoing& outgoing, const Deleted& deleted, Incoming fetched) {
    try {
      if (!outgoing.empty() || !deleted.empty()) RemoveSentOutgoingAndDeletedMessages(outgoing, deleted);
    } catch (const std::exception& error) {  // the server knows those it gets twice
      Failed("Error removing outgoing & deleted messages from DB", error);
    }
    try {
      report.OnFinish(Store(fetched, deleteAllIncoming));
      CloseLater();
    } catch (const std::exception& error) {
      Failed("Error saving incoming messages to DB", error);
      report.OnError(std::current_exception());
    }
  };
  // The middle stage, on a thread of its own. When the request fails, outbox and trash are
  // untouched and go out with the next synchronisation.
  auto exchange = [this, report, store, serverBaseUrl, uid = AppPlugin::Uid()](const Outgoing& outgoing,
                                                                               const Deleted& deleted) {
    try {
      Incoming fetched = SendAndRequestFromBackend(outgoing, deleted, serverBaseUrl, uid);
      // Goes back to the database thread for the tables, with copies of the lists, since this call
      // is over when the job runs.
      PostJob({nullptr, [=] { store(outgoing, deleted, fetched); }});
    } catch (const std::exception&) {
      report.OnError(std::current_exception());
    }
  };
  // The waiting job holds the worker weakly, so that the queue doesn't keep its own owner alive.
  // Without a shared pointer somewhere, lock() gives null and no request is made.
  PostJob({nullptr, [this, report, exchange, force, weak = weak_from_this()] {
             report.OnStart();
             try {
               auto [outgoing, deleted] = LoadOutgoingAndDeletedMessages();
               if (!force && outgoing.empty() && deleted.empty()) return report.OnCancel();
               // The exchange keeps this worker alive, and lets go of it as soon as it is over.
               SimpleWorker::RunAsync([exchange, outgoing, deleted, self = weak.lock()]() mutable {
                 // Moved into a local, because the closure itself may outlive the run.
                 const auto keep = std::move(self);
                 if (keep) exchange(outgoing, deleted);
               });
             } catch (const std::exception& error) {
               Failed("Error loading outgoing & deleted messages from DB", error);
               report.OnError(std::current_exception());
             }
           }});
}

bool MessagingWorker::Store(Incoming& fetched, bool deleteAllIncoming) {
  if (fetched.empty()) return false;
  if (deleteAllIncoming) {
    DeleteFetchedIncomingMessages(fetched);
    return false;
  }
  // Saves in the order of the server's time, not the sender's; messages with equal times keep
  // their order in the answer.
  std::ranges::stable_sort(fetched, {}, &InboxMessage::ServerDateTime);
  return SaveFetchedIncomingMessages(fetched) > 0;
}

MessagingWorker::Incoming MessagingWorker::SendAndRequestFromBackend(const Outgoing& outgoing, const Deleted& deleted,
                                                                     const std::string& serverBaseUrl,
                                                                     const std::string& uid) {
  // Taken once, because the signature and the "t" parameter must carry the same text. For the
  // player "42" at "1000" the hash covers "421000" followed by SignatureMagic.
  const std::string time = StringUtils::ToUniString(TimeUtils::CurrentTimeMillis());
  const std::string url = serverBaseUrl + kRestPath + "?aId=" + appId_ + "&u=" + uid +
                          "&s=" + CryptoUtils::Sha1(uid + time + SignatureMagic) + "&t=" + time +
                          "&lC=" + languageCode_ + "&aV=" + appVersion_ + "&lV=" + libVersion_ + "&p=" + platform_ +
                          "&tZO=" + StringUtils::ToUniString(TimeUtils::CurrentTimeZoneOffsetSeconds());
  // The body is returned here instead of being reported later, so this thread waits for the
  // server. On the database thread it would hold up every other job.
  return ReadAnswer(ThreadedRestCall::Fetch(
      *mainExecutor, SendTimeoutMs, url,
      {{RestCall::Header::UserAgent, userAgentName_}, {RestCall::Header::ContentType, RestCall::ContentType::Json}},
      RequestBody(outgoing, deleted)));
}

std::string MessagingWorker::RequestBody(const Outgoing& outgoing, const Deleted& deleted) const {
  Json body = Json::NewObject();
  // Both start as null and become arrays with the first Add, so an empty list leaves no key. A
  // forced synchronisation with nothing to tell sends {}.
  Json messages, toBeDeleted;
  for (const OutboxMessage& message : outgoing) messages.Add(ConvertMessageToJson(message));
  for (const TrashMessage& message : deleted) toBeDeleted.Add(message.Id);
  if (!messages.IsNull()) body.Set("messages", std::move(messages));
  if (!toBeDeleted.IsNull()) body.Set("messagesToBeDeleted", std::move(toBeDeleted));
  return WriteQuotedJson(body);
}

Json MessagingWorker::ConvertMessageToJson(const OutboxMessage& message) const {
  Json node = Json::Members{{"id", message.Id},
                            {"timestamp", TimeUtils::ToTimeMillis(message.dateTime)},
                            {"fromName", message.AddresseeName},
                            {"to", message.Addressee},
                            {"fromLanguageCode", languageCode_},
                            {"toLanguageCode", message.AddresseeLanguageCode},
                            {"text", message.Text}};
  if (message.Payload) {
    try {
      // Parsed so that it travels as JSON and isn't quoted a second time: the text {"a":1} becomes
      // an object, while hello fails to parse and goes as a string.
      node.Set("payload", Json::Parse(*message.Payload));
    } catch (const JsonError&) {  // goes as a text: one bad payload must not hold up every message
      node.Set("payload", *message.Payload);
    }
  }
  return node;
}

MessagingWorker::Incoming MessagingWorker::ReadAnswer(std::string_view body) {
  const Json answer = RestCall::ParseBody(body);
  // An answer without "ms" is an error, so the sent rows stay for another try; an empty array is a
  // valid answer without messages.
  if (!answer.Has("ms")) throw RestCallException("Missing messages body");
  Incoming messages;
  for (const Json& node : SimpleJsonUtils::EnsureJsonArray(answer["ms"])) {
    if (auto message = ConvertJsonToMessage(node)) messages.push_back(std::move(*message));
  }
  return messages;
}

}  // namespace game
