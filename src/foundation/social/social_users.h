/*
 * Keeps a list of strangers in memory and in a JSON file, and replaces it when a new document
 * comes in. SocialUserManager loads the file in Init and starts a download when a push asks for
 * it; ShouldDownloadStrangers only answers. A document goes through PostUpdateUsers to the
 * worker's thread, which writes the file, parses the users and reports back. The worker needs its
 * own Init before the first document, since SocialUserManager::Init doesn't call it.
 */
#pragma once
// Other players offered to this one: a list from a server, kept in a file and asked for anew once a day. The app brings
// its own kind of user, what reads and writes one, and the downloader, which hands each document to PostUpdateUsers.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/storage/files.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/io/build_config.h"
#include "foundation/io/files.h"
#include "foundation/threading/task_feedback.h"
#include "foundation/threading/thread_executor.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

struct BasicSocialUser {
  std::string CountryCode;
};

struct ISocialUserDownloader {
  virtual ~ISocialUserDownloader() = default;
  virtual bool IsDownloadInProgress() const = 0;
  virtual void StartDownload() = 0;
};

template <class T>  // derived from BasicSocialUser
class AbstractSocialUserUnmarshaller {
 public:
  using Users = std::vector<T>;
  virtual ~AbstractSocialUserUnmarshaller() = default;
  virtual T UnmarshalUser(const engine::Json& node) const = 0;  // throws for one that can't be read
  virtual engine::Json MarshalUser(const T& user) const = 0;

  // Null gives no list at all, while an empty array gives an empty list; SocialUserManager keeps
  // its old users only in the first case. Of three items whose second throws, two users come back.
  std::optional<Users> UnmarshalStrangers(const engine::Json& node) const {
    if (node.IsNull()) return std::nullopt;
    Users users;
    for (const engine::Json& item : SimpleJsonUtils::EnsureJsonArray(node)) {
      try {
        users.push_back(UnmarshalUser(item));
      } catch (const std::exception&) {  // the others count
      }
    }
    return users;
  }
  engine::Json MarshalUsers(const Users& users) const {
    engine::Json items = engine::Json::NewArray();
    for (const T& user : users) items.Add(MarshalUser(user));
    return items;
  }
};

class SocialUserPersister {
 public:
  JsonFileReaderWriter StrangersReaderWriter{CreateStrangersFilePath()};
  static std::string CreateStrangersFilePath() { return engine::AppFolders().persistent + "/BlSocialStrangers.json"; }
  static void ClearPrefs() { engine::DeleteFileSafely(CreateStrangersFilePath()); }
};

// Parses and writes on a thread of its own.
template <class U>
class SocialUserWorker {
 public:
  using Users = std::optional<std::vector<U>>;

  void Init() {
    executor_ = std::make_unique<ThreadExecutor>("SocialUserWorker");
    executor_->SetSleepMillis(500);
  }
  Users LoadUsers() {
    return socialUserUnmarshaller->UnmarshalStrangers(socialUserPersister->StrangersReaderWriter.ReadJson());
  }
  void PostUpdateUsers(engine::Json document, const TaskFeedback<Users>& feedback) {
    // The task owns its document, because the caller goes on without waiting for it. What the
    // write or the parsing throws ends up in OnError.
    executor_->Post(
        {nullptr, [this, document = std::move(document), report = ExecutorTaskFeedbackWrapper<Users>(feedback)] {
           report.OnStart();
           try {
             report.OnFinish(UpdateUsers(document));
           } catch (const std::exception&) {
             report.OnError(std::current_exception());
           }
         }});
  }

  std::shared_ptr<SocialUserPersister> socialUserPersister;
  std::shared_ptr<AbstractSocialUserUnmarshaller<U>> socialUserUnmarshaller;

 private:
  Users UpdateUsers(const engine::Json& document) {
    const engine::Json& strangers = document["ss"];
    // Without this part the file isn't written, and the manager keeps the users it has.
    if (strangers.IsNull()) return std::nullopt;
    // The list is written as it came, before parsing, so the file also keeps the entries that
    // UnmarshalUser throws on.
    socialUserPersister->StrangersReaderWriter.WriteJson(strangers);
    return socialUserUnmarshaller->UnmarshalStrangers(strangers);
  }
  std::unique_ptr<ThreadExecutor> executor_;  // ends before what it works with
};

// The front on the main thread. The owner sets its members, then calls Init.
template <class U>
class SocialUserManager : public engine::Object {
 public:
  using Users = typename SocialUserWorker<U>::Users;

  void Init() {
    LoadUsers();
    const OnEvent listener(this, &SocialUserManager::OnPushReceive);
    eventBus->AddListener(CommonEvents::PUSH_START, listener);
    eventBus->AddListener(CommonEvents::PUSH_RECEIVE, listener);
  }
  void LoadUsers() {
    if (Users users = socialUserWorker->LoadUsers()) Strangers = std::move(users);
  }
  void PostUpdateUsers(const engine::Json& document) {
    // A document that arrives while the downloader still reports a download is dropped, so the
    // downloader has to end that state before it hands its document over.
    if (socialUserDownloader->IsDownloadInProgress()) return;
    isParsingUsers_ = true;
    // Each of the three callbacks resets the flag, else IsLoadingUsers would stay true.
    socialUserWorker->PostUpdateUsers(document, {{this, [this] { isParsingUsers_ = false; }},
                                                 {this,
                                                  [this](Users users) {
                                                    // No list leaves the old one in place, but the event
                                                    // is fired all the same. The flag is reset before
                                                    // that, so a listener that asks IsLoadingUsers no
                                                    // longer sees the parsing.
                                                    if (users) Strangers = std::move(users);
                                                    isParsingUsers_ = false;
                                                    eventBus->FireEvent(CommonEvents::SOCIAL_USERS_RELOADED);
                                                  }},
                                                 {this, [this](std::exception_ptr) { isParsingUsers_ = false; }}});
  }

  // The list is a day old, missing, or from the future: then the clock went back.
  bool ShouldDownloadStrangers() const {
    const engine::TimeSpan age =
        engine::DateTime::UtcNow() - socialUserWorker->socialUserPersister->StrangersReaderWriter.SaveTime();
    // With the limit of 86400 seconds, an age of 86399 is still fresh and 86400 is due;
    // development builds wait 300 seconds.
    return age.ticks < 0 || age >= engine::TimeSpan::Seconds(BuildConfig::IsDevel ? 300 : 86400);
  }
  bool HasAnyUsers() const { return HasAnyStrangers(); }
  bool HasAnyStrangers() const { return Strangers && !Strangers->empty(); }
  bool IsLoadingUsers() const { return socialUserDownloader->IsDownloadInProgress() || isParsingUsers_; }

  engine::Ref<EventBus> eventBus;
  std::shared_ptr<SocialUserWorker<U>> socialUserWorker;
  std::shared_ptr<ISocialUserDownloader> socialUserDownloader;
  Users Strangers;

 private:
  void OnPushReceive(const engine::Value& data) {
    const auto* payload = data.As<engine::Json>();
    // A push with another kind of data, or without a true "social", is ignored. The age of the
    // list isn't asked here.
    if (payload && SimpleJsonUtils::IsTrue((*payload)["social"])) socialUserDownloader->StartDownload();
  }
  bool isParsingUsers_ = false;
};

}  // namespace game
