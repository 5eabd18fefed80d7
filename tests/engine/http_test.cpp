#include "engine/platform/http.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <future>
#include <latch>

#include "engine/objects/per_root.h"
#include "engine/storage/files.h"
#include "engine/support.h"
#include "loopback_server.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Runs frames until the call is done; gives up after a while.
HttpResponse Finish(const HttpCall& call) {
  for (int i = 0; i < 10'000 && !call.Done(); ++i) {
    DeliverHttp();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(call.Done());
  return call.Response();
}

}  // namespace

TEST(Http, SendsWhatIsAskedAndTellsErrorsApart) {
  LoopbackServer server([](const LoopbackServer::Request& r) {
    if (r.path == "/missing") return LoopbackServer::Answer(404, "no such page");
    return LoopbackServer::Answer(200, r.headers + r.body, "X-Note:  two words \r\n");
  });
  auto answer = Finish(StartHttp({.url = server.url + "/log?a=1",
                                  .method = "POST",
                                  .headers = {{"Content-Type", "application/json"}, {"X-Empty", ""}},
                                  .body = "{\"name\":\"小狐狸\"}"}));
  EXPECT_EQ(answer.status, 200);
  EXPECT_THAT(answer.body, testing::StartsWith("POST /log?a=1 HTTP/1.1\r\n"));
  EXPECT_THAT(answer.body, HasSubstr("\r\nContent-Type: application/json\r\n"));
  EXPECT_THAT(answer.body, HasSubstr("\r\nX-Empty:"));
  EXPECT_THAT(answer.body, testing::EndsWith("\r\n\r\n{\"name\":\"小狐狸\"}"));
  EXPECT_THAT(answer.headers, testing::Contains(std::pair<std::string, std::string>("X-Note", "two words")));

  answer = Finish(StartHttp({.url = server.url + "/missing"}));
  EXPECT_EQ(answer.status, 404);
  EXPECT_EQ(answer.body, "no such page");
  EXPECT_FALSE(answer.Ok() || answer.NetworkError());

  answer = Finish(StartHttp({.url = server.url, .headers = {{"X-Name", "a\r\nX-Admin: yes"}}}));
  EXPECT_TRUE(answer.NetworkError());
}

TEST(Http, FollowsRedirectionsWithinTheWebOnly) {
  TempFolder folder;
  WriteFileSafely(folder / "secret", "secret");
  LoopbackServer server([&](const LoopbackServer::Request& r) {
    auto to = [](const std::string& url) { return LoopbackServer::Answer(302, "moved", "Location: " + url + "\r\n"); };
    if (r.path == "/start") return to("/middle");
    if (r.path == "/middle") return to("/end");
    if (r.path == "/file") return to("file://" + folder.path + "/secret");
    if (r.path == "/ftp") return to("ftp://127.0.0.1/secret");
    return LoopbackServer::Answer(200, "arrived");
  });
  struct {
    const char* path;
    int redirects, status;
    const char* body;
  } cases[] = {
      {"/start", 2, 200, "arrived"}, {"/start", 1, 0, ""}, {"/start", 0, 302, "moved"},
      {"/file", 5, 0, ""},           {"/ftp", 5, 0, ""},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.path + std::string(" ") + std::to_string(c.redirects));
    auto answer = Finish(StartHttp({.url = server.url + c.path, .redirects = c.redirects}));
    EXPECT_EQ(answer.status, c.status);
    EXPECT_EQ(answer.body, c.body);
  }
}

TEST(Http, AFileIsReplacedOnlyByAWholeGoodAnswer) {
  TempFolder folder;
  std::string path = folder / "table.json";
  WriteFileSafely(path, "old");
  LoopbackServer server([](const LoopbackServer::Request& r) {
    if (r.path == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n" + std::string(60, 'x');
    return LoopbackServer::Answer(r.path == "/good" ? 200 : 500, "new");
  });
  auto answer = Finish(StartHttp({.url = server.url + "/cut", .saveTo = path}));
  EXPECT_TRUE(answer.NetworkError());
  EXPECT_NE(answer.error, "");
  answer = Finish(StartHttp({.url = server.url + "/error", .saveTo = path}));
  EXPECT_EQ(answer.status, 500);
  EXPECT_EQ(answer.body, "new");
  EXPECT_EQ(ReadFile(path), "old");

  answer = Finish(StartHttp({.url = server.url + "/good", .saveTo = path}));
  EXPECT_TRUE(answer.Ok());
  EXPECT_EQ(answer.body, "");
  EXPECT_EQ(ReadFile(path), "new");
  EXPECT_THAT(ListFiles(folder.path), ElementsAre("table.json"));

  ErrorLines expected;
  answer = Finish(StartHttp({.url = server.url + "/good", .saveTo = path + "/below"}));
  EXPECT_THAT(answer.error, HasSubstr("can't write"));
}

TEST(Http, SeveralRunAtOnceAndCompleteInLaterFramesOnTheMainThread) {
  constexpr int kCount = 8;
  std::latch all(kCount);
  LoopbackServer server([&](const LoopbackServer::Request& r) {
    all.arrive_and_wait();  // nobody gets an answer before everybody has asked
    return LoopbackServer::Answer(200, r.path);
  });
  auto mainThread = std::this_thread::get_id();
  std::vector<HttpCall> calls;
  int completed = 0;
  for (int i = 0; i < kCount; ++i)
    calls.push_back(StartHttp({.url = server.url + "/" + std::to_string(i)}, [&, i](const HttpResponse& answer) {
      EXPECT_EQ(answer.body, "/" + std::to_string(i));
      EXPECT_EQ(std::this_thread::get_id(), mainThread);
      ++completed;
    }));
  EXPECT_EQ(completed, 0);
  for (auto& call : calls) Finish(call);
  EXPECT_EQ(completed, kCount);
}

TEST(Http, LocalFilesAreThereInTheNextFrame) {
  TempFolder folder;
  WriteFileSafely(folder / "a b.txt", "text");
  std::vector<std::string> answers;
  auto listen = [&](const HttpResponse& answer) { answers.push_back(answer.body + answer.error); };
  StartHttp({.url = folder / "a b.txt"}, listen);
  StartHttp({.url = "file://" + folder.path + "/a%20b.txt"}, [&](const HttpResponse& answer) {
    listen(answer);
    StartHttp({.url = folder / "missing"}, listen);
  });
  StartHttp({.url = folder / "a b.txt", .saveTo = folder / "copy"});
  EXPECT_THAT(answers, ElementsAre());
  DeliverHttp();
  EXPECT_THAT(answers, ElementsAre("text", "text"));
  EXPECT_EQ(ReadFile(folder / "copy"), "text");
  DeliverHttp();
  EXPECT_THAT(answers, ElementsAre("text", "text", HasSubstr("missing")));
}

TEST(Http, SilenceEndsByTimeOutCancellingOrTheEndOfTheRoot) {
  std::promise<void> end;
  LoopbackServer server([silence = end.get_future().share()](const LoopbackServer::Request&) {
    silence.wait();
    return std::string();
  });
  EXPECT_TRUE(Finish(StartHttp({.url = server.url, .timeout = 0.05})).NetworkError());

  auto never = [](const HttpResponse&) { ADD_FAILURE(); };
  HttpCall cancelled = StartHttp({.url = server.url}, never);
  cancelled.Cancel();
  HttpCall running = StartHttp({.url = server.url}, never);
  Finish(StartHttp({.url = server.url, .timeout = 0.05}));
  detail::EndRoot();
  DeliverHttp();
  EXPECT_FALSE(cancelled.Done() || running.Done());
  end.set_value();
  EXPECT_TRUE(Finish(StartHttp({.url = server.url})).NetworkError()) << "an empty answer";
}

TEST(Http, TheEndOfTheRootWaitsForWhatMustStillArrive) {
  std::atomic<bool> arrived = false;
  LoopbackServer server([&](const LoopbackServer::Request&) {
    arrived = true;
    return std::string();
  });
  StartHttp({.url = server.url, .method = "POST", .grace = 10});
  detail::EndRoot();
  EXPECT_TRUE(arrived);
}

TEST(Http, AFailingListenerDoesntHoldUpTheOthers) {
  TempFolder folder;
  WriteFileSafely(folder / "file", "text");
  ErrorLines quiet;
  bool heard = false;
  StartHttp({.url = folder / "file"}, [](const HttpResponse&) { throw std::runtime_error("broken"); });
  StartHttp({.url = folder / "file"}, [&](const HttpResponse&) { heard = true; });
  DeliverHttp();
  EXPECT_TRUE(heard);
}

TEST(Http, ASegmentCantLeaveItsPlaceInAnAddress) {
  struct {
    const char *text, *encoded;
  } cases[] = {
      {"1.0.1", "1.0.1"}, {"a/../b?c#d%", "a%2F..%2Fb%3Fc%23d%25"}, {"小", "%E5%B0%8F"}, {"..", ""}, {".", ""}};
  for (auto& c : cases) EXPECT_EQ(EncodeSegment(c.text), c.encoded);
}
