#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <future>

#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/common/app_plugin.h"
#include "foundation/common/rest_call.h"
#include "foundation/database/key_value_hash_dao.h"
#include "foundation/database/messaging_manager.h"
#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::MatchesRegex;

// --- one database file ---

struct Note : KeyValueHashDto {};

struct Notes : DatabaseSupport {
  Notes(const std::string& path, int version) : DatabaseSupport(path, version) {}
  void OnCreate(Database& database) override {
    log += "create ";
    Dao.Create(database);
    if (fail) ExecuteInTransaction([](Database&) {}, true);  // nothing can be closed yet
  }
  void OnUpgrade(Database&, int oldVersion, int newVersion) override {
    log += Format("{0}>{1} ", oldVersion, newVersion);
  }
  void OnOpen(Database&) override { log += "open "; }
  KeyValueHashDao<Note> Dao{"notes", "salt"};
  std::string log;
  bool fail = false;
};

struct DatabaseTest : ::testing::Test {
  TestWorld world;
  std::string path = world.Folder() + "/notes.db";
};

TEST_F(DatabaseTest, KnowsItsSchemasVersion) {
  for (auto [version, log] : {std::pair{3, "create open "}, {3, "open "}, {2, "3>2 open "}, {2, "open "}}) {
    Notes notes(path, version);
    notes.OpenWritableDatabase();
    EXPECT_EQ(notes.log, log);
  }
  EXPECT_THROW(Notes(path, 0), ArgumentError);
  EXPECT_THROW(Notes(" ", 1), ArgumentError);
}

TEST_F(DatabaseTest, AFailedCreationIsTriedAgain) {
  Notes notes(path, 1);
  notes.fail = true;
  EXPECT_THROW(notes.OpenWritableDatabase(), InvalidOperationError);
  notes.fail = false;
  notes.OpenWritableDatabase();
  EXPECT_EQ(notes.log, "create create open ");
}

TEST_F(DatabaseTest, BelongsToTheThreadThatOpenedIt) {
  Notes notes(path, 1);
  notes.OpenWritableDatabase();
  std::thread([&] {
    EXPECT_THROW(notes.OpenWritableDatabase(), InvalidOperationError);
    EXPECT_THROW(notes.Close(), InvalidOperationError);
  }).join();
  notes.Close();
  std::thread([&] {
    notes.OpenWritableDatabase();
    notes.Close();
  }).join();
}

TEST_F(DatabaseTest, AFailedTransactionLeavesNothing) {
  Notes notes(path, 1);
  auto put = [&](Database& database) { notes.Dao.Put(database, "a", "1"); };
  EXPECT_THROW(notes.ExecuteInTransaction(
                   [&](Database& database) {
                     put(database);
                     throw std::runtime_error("no");
                   },
                   true),
               std::runtime_error);
  EXPECT_EQ(notes.ExecuteInTransaction([&](Database& database) { return notes.Dao.CountAll(database); }), 0);
  EXPECT_EQ(notes.log, "create open open ") << "it was closed in between";
  notes.ExecuteInTransaction([&](Database& database) {
    put(database);
    notes.Close();
  });
  EXPECT_EQ(notes.ExecuteInTransaction([&](Database& database) { return notes.Dao.CountAll(database); }), 1);
}

TEST_F(DatabaseTest, NoticesAnEditedValue) {
  Notes notes(path, 1);
  Database& database = notes.OpenWritableDatabase();
  notes.Dao.Put(database, "gems", "5");
  notes.Dao.Put(database, "name", " ");
  EXPECT_EQ(notes.Dao.Load(database, "gems", false)->Second, std::nullopt);
  EXPECT_EQ(notes.Dao.Load(database, "gems", true)->Second, true);
  database.Run("UPDATE notes SET value = '500' WHERE key = 'gems'");
  EXPECT_EQ(notes.Dao.Load(database, "gems", true)->Second, false);
  EXPECT_EQ(notes.Dao.Load(database, "name", true)->Second, true);
  EXPECT_FALSE(notes.Dao.Load(database, "none", true));
}

// --- requests ---

TEST(RestCall, PreparesWhatItWouldSend) {
  RestCall small(" https://backend.example/a ", std::string(200, 'x'), {{"USER-AGENT", "rufo/1.0"}});
  EXPECT_EQ(small.Url(), "https://backend.example/a");
  EXPECT_EQ(small.Body(), std::string(200, 'x'));
  EXPECT_EQ(small.RequestHeaders(), (RestCall::Headers{{"ACCEPT-ENCODING", "gzip"}, {"USER-AGENT", "rufo/1.0 gzip"}}));
  RestCall large("a", std::string(201, 'x'), {});
  EXPECT_LT(large.Body()->size(), 100);
  EXPECT_EQ(large.RequestHeaders(),
            (RestCall::Headers{{"ACCEPT-ENCODING", "gzip"}, {"CONTENT-ENCODING", "gzip"}, {"USER-AGENT", "gzip"}}));
}

TEST(RestCall, IsRefusedWithoutHeaders) {
  TestWorld world;
  auto& executor = NewObject("Main").Add<MainExecutor>();
  RestCall call("a", {});
  executor.StartRoutine(call.Execute());
  world.Frames(2);
  EXPECT_FALSE(call.Done());
  EXPECT_THAT(call.ResponseBody, HasSubstr(R"("status":400)"));
  EXPECT_NO_THROW(call.CheckForError());
  call.Error = "lost";
  EXPECT_THROW(call.CheckForError(), RestCallException);
  auto threaded = std::make_shared<ThreadedRestCall>("a", RestCall::Headers());
  EXPECT_THROW(threaded->WaitForResponse(1), InvalidOperationError);
  threaded->Start(executor);
  EXPECT_THROW(threaded->Start(executor), InvalidOperationError);
}

// --- messages between players ---

struct Server : MessagingWorker {
  Incoming SendAndRequestFromBackend(const Outgoing& outgoing, const Deleted& deleted, const std::string& url,
                                     const std::string& uid) override {
    asked.push_back(RequestBody(outgoing, deleted));
    return answer.empty() ? MessagingWorker::SendAndRequestFromBackend(outgoing, deleted, url, uid)
                          : ReadAnswer(answer);
  }
  std::vector<std::string> asked;
  std::string answer;
};

struct MessagingTest : ::testing::Test {
  MessagingTest() {
    server->mainExecutor = executor;
    server->SendTimeoutMs = 20;
    server->SleepMs = 1;
    server->Init();
    manager.messagingWorker = server;
    manager.Init();
  }
  template <class V>
  TaskFeedback<V> Tell() {
    return {{nullptr, [this] { told += "start "; }},
            {nullptr, [this] { told += "cancel"; }},
            {nullptr,
             [this](V result) {
               told += "finish";
               if constexpr (std::is_same_v<V, bool>) told += result ? " true" : " false";
               if constexpr (std::is_same_v<V, std::vector<InboxMessage>>) inbox = result;
             }},
            {nullptr, [this](std::exception_ptr error) {
               try {
                 std::rethrow_exception(error);
               } catch (const std::exception& reason) {
                 told += std::string("error ") + reason.what();
               }
             }}};
  }
  std::string Answer() {  // all of one job's reports
    for (int i = 0; i < 5000 && (told.empty() || told == "start "); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      world.Frames();
    }
    return std::exchange(told, "");
  }
  std::string Sync(bool force) {
    const auto feedback = Tell<bool>();
    manager.SyncMessages(force, &feedback);
    return Answer();
  }
  std::vector<std::string> Texts() {
    manager.LoadMessages(Tell<std::vector<InboxMessage>>());
    EXPECT_EQ(Answer(), "start finish");
    std::vector<std::string> texts;
    for (auto& message : inbox) texts.push_back(message.Text);
    return texts;
  }
  // As another program sees the file.
  std::string Ask(const std::string& sql) {
    std::string answer;
    FILE* program = popen(("sqlite3 '" + MessagingDatabase::CreateDatabasePath() + "' \"" + sql + "\"").c_str(), "r");
    for (int c; (c = fgetc(program)) != EOF;) answer += char(c);
    pclose(program);
    return answer;
  }

  TestWorld world;
  MainExecutor& executor = NewObject("Main").Add<MainExecutor>();
  std::shared_ptr<Server> server = std::make_shared<Server>();
  MessagingManager manager;
  std::string told;
  std::vector<InboxMessage> inbox;
};

constexpr const char* kFirst = "0a000000-0000-4000-8000-000000000001";
constexpr const char* kSecond = "0a000000-0000-4000-8000-000000000002";

TEST_F(MessagingTest, KeepsReadsAndDeletesMessages) {
  const auto feedback = Tell<bool>();
  const DateTime noon = DateTime::Of(2026, 1, 5, 12, 0, 0, DateKind::Utc);
  Message hello(kFirst, noon, "fox", "Fox", "zh", "你好", std::nullopt, false);
  manager.AddNewMessage(hello, &feedback);
  EXPECT_EQ(Answer(), "start finish true");
  manager.AddNewMessage(hello, &feedback);
  EXPECT_EQ(Answer(), "start finish false") << "known already";
  manager.AddNewMessages({}, &feedback);
  EXPECT_EQ(Answer(), "start cancel");
  manager.SetMessageAsRead(hello, true, &feedback);
  EXPECT_EQ(Answer(), "start finish true");
  manager.SetMessagePayload(hello, "{}", &feedback);
  EXPECT_EQ(Answer(), "start finish true");
  EXPECT_THAT(Texts(), ElementsAre("你好"));
  EXPECT_TRUE(inbox[0].Read);
  EXPECT_EQ(inbox[0].ServerDateTime, DateTime());
  EXPECT_EQ(Ask("SELECT * FROM inbox"),
            std::string(kFirst) + "|" + std::to_string(noon.ticks) + "|fox|Fox|zh|你好|{}|1\n");
  manager.DeleteMessage(kFirst, true, &feedback);
  EXPECT_EQ(Answer(), "start finish true");
  manager.DeleteMessage(kFirst, true, &feedback);
  EXPECT_EQ(Answer(), "start finish false");
  EXPECT_EQ(Ask("SELECT (SELECT count(*) FROM inbox), id FROM trash"), "0|" + std::string(kFirst) + "\n");
}

TEST_F(MessagingTest, ASynchronisationWithoutServerLosesNothing) {
  EXPECT_EQ(Sync(false), "start cancel") << "nothing to say";
  const auto sent = Tell<Null>();
  manager.SendMessage("Rufo", "fox", "zh", "hi", "{\"gift\": 5}", &sent);
  EXPECT_EQ(Answer(), "start finish");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Sync(false), "start error The server didn't answer in time.");
  ASSERT_EQ(server->asked.size(), 2);
  EXPECT_THAT(
      server->asked[1],
      MatchesRegex(R"(\{"messages":\[\{"id":"[-0-9a-f]{36}","timestamp":"[0-9]+","fromName":"Rufo","to":"fox",)"
                   R"("fromLanguageCode":"zh","toLanguageCode":"zh","text":"hi","payload":\{"gift":"5"\}\}\]\})"));
  EXPECT_EQ(Ask("SELECT text FROM outbox"), "hi\n");
  EXPECT_FALSE(manager.FirstSynced());
}

TEST_F(MessagingTest, ExchangesMessages) {
  const std::string second =
      Format(R"({{"id": "{0}", "from": "cat", "text": "second", "serverTimestamp": 2000}})", kSecond);
  const std::string first =
      Format(R"({{"id": "{0}", "from": "cat", "text": "first", "serverTimestamp": "1000"}})", kFirst);
  server->answer = "no document";
  EXPECT_EQ(Sync(true), "start error Invalid response body");
  server->answer = "{\"ms\": " + first + "}";
  EXPECT_EQ(Sync(false), "start finish false") << "forced until one succeeds; the first one starts from nothing";
  EXPECT_TRUE(manager.FirstSynced());
  EXPECT_THAT(Texts(), ElementsAre());
  server->answer = "{\"ms\": []}";
  EXPECT_EQ(Sync(false), "start finish false");
  EXPECT_THAT(server->asked, ElementsAre("{}", "{}", Format(R"({{"messagesToBeDeleted":["{0}"]}})", kFirst)));
  server->answer = R"({"ms": [{"id": "broken", "from": "cat"}, )" + second + ", " + first + ", " + first + "]}";
  EXPECT_EQ(Sync(true), "start finish true");
  EXPECT_THAT(Texts(), ElementsAre("first", "second"));
}

TEST_F(MessagingTest, OneSynchronisationAtATime) {
  server->answer = R"({"ms": []})";
  const auto feedback = Tell<bool>();
  manager.SyncMessages(true);
  manager.SyncMessages(true, &feedback);
  EXPECT_EQ(told, "start cancel");
}

TEST_F(MessagingTest, ABrokenFileIsReported) {
  std::ofstream(MessagingDatabase::CreateDatabasePath()) << std::string(4096, 'x');
  manager.LoadMessages(Tell<std::vector<InboxMessage>>());
  EXPECT_THAT(Answer(), HasSubstr("start error"));
  EXPECT_THAT(world.Errors(), HasSubstr("Error loading inbox from DB"));
  MessagingDatabase::DeleteDatabase();
  EXPECT_THAT(Texts(), ElementsAre());
}

}  // namespace
TEST(ThreadedRestCall, GivesUpWhenTheAppEnds) {
  engine::TestWorld world;
  engine::SceneObject& root = engine::NewObject("Main");
  auto call = std::make_shared<ThreadedRestCall>("a", RestCall::Headers());
  call->Start(root.Add<MainExecutor>());
  auto waiting = std::async(std::launch::async, [call] {
    call->WaitForResponse(20'000);
    call->CheckForError();
  });
  engine::Destroy(&root);
  EXPECT_THROW(waiting.get(), RestCallException);
}

}  // namespace game
