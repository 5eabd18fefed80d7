#include "engine/platform/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"

namespace engine {

// The worker alone touches the response until it has handed the call over; from then on the main thread does.
struct HttpCall::State {
  HttpRequest request;
  HttpResponse response;
  std::function<void(const HttpResponse&)> done;
  bool delivered = false;
  std::atomic<bool> cancelled = false;
  std::atomic<float> progress = 0;
  double due = 0;  // of a played answer, in unscaled seconds

  void Fail(std::string error) {
    response = {};
    response.error = std::move(error);
  }
  // An answer that was there at once, as one that the worker has fetched.
  void Take(HttpResponse answer) {
    response = std::move(answer);
    if (!response.Ok()) return;
    Sha256 sum;
    if (!request.sum.empty()) sum.Add(response.body);
    if (!HasSum(sum) || request.saveTo.empty()) return;
    if (WriteFileSafely(request.saveTo, response.body, Old::Drop))
      response.body.clear();
    else
      Fail("can't write " + request.saveTo);
  }
  // Whether it's the body that was asked for; else the call has failed.
  bool HasSum(Sha256& body) {
    if (request.sum.empty() || strcasecmp(body.Text().c_str(), request.sum.c_str()) == 0) return true;
    Fail("the answer has another sum");
    return false;
  }
};

namespace {

using CallState = HttpCall::State;

// One request inside curl.
class HttpTransfer {
 public:
  HttpTransfer(CURLM* multi, std::shared_ptr<CallState> state) : state_(std::move(state)), multi_(multi) {
    const HttpRequest& request = state_->request;
    for (auto& [name, value] : request.headers)
      headers_ = curl_slist_append(headers_, (value.empty() ? name + ";" : name + ": " + value).c_str());
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_HTTPHEADER, headers_);
    if (request.method == "HEAD") {
      Set(CURLOPT_NOBODY, 1L);
    } else if (request.method != "GET") {
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
      Set(CURLOPT_POSTFIELDS, request.body.data());  // makes it a POST
      if (request.method != "POST") Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    Set(CURLOPT_FOLLOWLOCATION, request.redirects > 0 ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, long(request.redirects));
    if (request.timeout > 0) Set(CURLOPT_TIMEOUT_MS, std::max(1L, long(request.timeout * 1000)));
    Set(CURLOPT_CONNECTTIMEOUT, 30L);
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, 30L);
    Set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(request.most));  // when the server tells the size
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // a slow name server doesn't hold up the end of the program
    Set(CURLOPT_ERRORBUFFER, error_);
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* self) {
          return static_cast<HttpTransfer*>(self)->TakeBody({data, size}) ? size : 0;
        });
    Set(CURLOPT_HEADERDATA, this);
    Set(
        CURLOPT_HEADERFUNCTION, +[](char* data, size_t, size_t size, void* self) {
          static_cast<HttpTransfer*>(self)->TakeHeader({data, size});
          return size;
        });
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFODATA, state_.get());
    Set(
        CURLOPT_XFERINFOFUNCTION, +[](void* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
          auto* state = static_cast<CallState*>(self);
          if (total > 0) state->progress = float(now) / float(total);
          return state->cancelled ? 1 : 0;  // 1 ends the transfer
        });
    curl_multi_add_handle(multi_, easy_);
  }
  ~HttpTransfer() {
    curl_multi_remove_handle(multi_, easy_);
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
  }
  HttpTransfer(const HttpTransfer&) = delete;

  std::chrono::duration<double> Grace() const { return std::chrono::duration<double>(state_->request.grace); }

  std::shared_ptr<CallState> Finish(CURLcode result) {
    if (result != CURLE_OK) {
      state_->Fail(received_ > state_->request.most ? "the answer is too large"
                   : fileFailed_                    ? "can't write " + state_->request.saveTo
                   : *error_                        ? error_
                                                    : curl_easy_strerror(result));
      return state_;
    }
    state_->response.status = Status();
    if (!state_->response.Ok() || !state_->HasSum(sum_)) return state_;
    if (!state_->request.saveTo.empty() && !File().Commit(Old::Drop))
      state_->Fail("can't write " + state_->request.saveTo);
    return state_;
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(easy_, option, value);
  }
  int Status() {
    long status = 0;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
  }
  NewFile& File() { return file_ ? *file_ : file_.emplace(state_->request.saveTo); }

  bool TakeBody(std::string_view data) {
    received_ += int64_t(data.size());
    if (received_ > state_->request.most) return false;
    if (!state_->request.sum.empty() && Status() / 100 == 2) sum_.Add(data);
    if (state_->request.saveTo.empty() || Status() / 100 != 2) {
      state_->response.body += data;
      return true;
    }
    fileFailed_ = !File().Write(data);
    return !fileFailed_;
  }
  void TakeHeader(std::string_view line) {
    auto& headers = state_->response.headers;
    if (line.starts_with("HTTP/")) headers.clear();  // the answer after a redirection
    size_t colon = line.find(':');
    if (colon == line.npos) return;
    auto trimmed = [](std::string_view text) {
      size_t first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
      return std::string(first == text.npos ? "" : text.substr(first, last - first + 1));
    };
    headers.emplace_back(trimmed(line.substr(0, colon)), trimmed(line.substr(colon + 1)));
  }

  std::shared_ptr<CallState> state_;
  CURLM* multi_;
  CURL* easy_ = curl_easy_init();
  curl_slist* headers_ = nullptr;
  char error_[CURL_ERROR_SIZE] = "";
  std::optional<NewFile> file_;
  int64_t received_ = 0;  // bytes
  Sha256 sum_;
  bool fileFailed_ = false;
};

// All transfers run on one thread, which starts with the first of them.
class HttpWorker {
  using Clock = std::chrono::steady_clock;

 public:
  ~HttpWorker() {
    if (!thread_.joinable()) return;
    end_ = Clock::now();
    stop_ = true;
    curl_multi_wakeup(multi_);
    thread_.join();
    curl_multi_cleanup(multi_);
    curl_global_cleanup();
  }

  void Start(std::shared_ptr<CallState> call) {
    {
      std::lock_guard lock(mutex_);
      started_.push_back(std::move(call));
    }
    if (!thread_.joinable()) {
      curl_global_init(CURL_GLOBAL_DEFAULT);
      multi_ = curl_multi_init();
      thread_ = std::thread([this] { Run(); });
    }
    curl_multi_wakeup(multi_);
  }
  void Wake() {
    if (thread_.joinable()) curl_multi_wakeup(multi_);
  }
  void HandOver(std::shared_ptr<CallState> call) {
    std::lock_guard lock(mutex_);
    finished_.push_back(std::move(call));
  }
  std::vector<std::shared_ptr<CallState>> TakeFinished() {
    std::lock_guard lock(mutex_);
    return std::exchange(finished_, {});
  }

 private:
  void Run() {
    std::vector<std::unique_ptr<HttpTransfer>> transfers;
    while (true) {
      const bool ending = stop_;  // asked first: the list then holds whatever was started before the end
      std::vector<std::shared_ptr<CallState>> started;
      {
        std::lock_guard lock(mutex_);
        started.swap(started_);
      }
      for (auto& call : started) transfers.push_back(std::make_unique<HttpTransfer>(multi_, std::move(call)));
      int running = 0, left = 0;
      curl_multi_perform(multi_, &running);
      while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURLcode result = message->data.result;
        HttpTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        HandOver(transfer->Finish(result));
        std::erase_if(transfers, [&](auto& t) { return t.get() == transfer; });
      }
      if (ending &&
          std::none_of(transfers.begin(), transfers.end(), [&](auto& t) { return Clock::now() < end_ + t->Grace(); }))
        return;
      curl_multi_poll(multi_, nullptr, 0, ending ? 50 : 1000, nullptr);
    }
  }

  std::mutex mutex_;
  std::vector<std::shared_ptr<CallState>> started_, finished_;
  Clock::time_point end_;  // set before stop_
  std::atomic<bool> stop_ = false;
  CURLM* multi_ = nullptr;
  std::thread thread_;
};
PerRoot<HttpWorker> httpWorker;

struct PlayedWeb {
  std::function<PlayedAnswer(const HttpRequest&)> answer;
  std::vector<std::shared_ptr<CallState>> waiting;

  std::vector<std::shared_ptr<CallState>> TakeDue() {
    const auto due = std::ranges::stable_partition(
        waiting, [](const auto& call) { return !Reached(Time::UnscaledSeconds(), call->due); });
    std::vector<std::shared_ptr<CallState>> taken(due.begin(), due.end());
    waiting.erase(due.begin(), due.end());
    return taken;
  }
};
PerRoot<PlayedWeb> playedWeb;

// The path that an address means when it is one of a file.
std::optional<std::string> LocalPath(const std::string& url) {
  if (!url.starts_with("file:")) return url.find("://") == url.npos ? std::optional(url) : std::nullopt;
  size_t start = url.starts_with("file://") ? url.find('/', 7) : 5;
  if (start == url.npos) return "";
  int size = 0;
  char* text = curl_easy_unescape(nullptr, url.c_str() + start, 0, &size);
  std::string path(text ? text : "", size_t(size));
  curl_free(text);
  return path;
}

void ReadLocal(CallState& call, const std::string& path) {
  auto data = ReadFile(path);
  if (!data) return call.Fail("can't read " + path);
  HttpResponse file;
  file.status = 200;
  file.body = std::move(*data);
  call.Take(std::move(file));
}

bool HasLineBreak(const HttpRequest& request) {
  auto broken = [](const std::string& text) { return text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos; };
  return broken(request.method) || std::any_of(request.headers.begin(), request.headers.end(),
                                               [&](auto& h) { return broken(h.first) || broken(h.second); });
}

}  // namespace

bool HttpCall::Done() const { return state && state->delivered; }
float HttpCall::Progress() const { return Done() ? 1 : state ? state->progress.load() : 0; }

const HttpResponse& HttpCall::Response() const {
  static const HttpResponse none;
  return Done() ? state->response : none;
}

void HttpCall::Cancel() {
  if (!state || state->delivered) return;
  state->cancelled = true;
  state->done = nullptr;
  if (httpWorker.Exists()) httpWorker->Wake();
}

HttpCall StartHttp(HttpRequest request, std::function<void(const HttpResponse&)> done) {
  auto state = std::make_shared<CallState>();
  state->request = std::move(request);
  state->done = std::move(done);
  if (auto path = LocalPath(state->request.url)) {
    ReadLocal(*state, *path);
    httpWorker->HandOver(state);
  } else if (HasLineBreak(state->request)) {  // text from outside must not become headers of its own
    state->Fail("a header holds a line break");
    httpWorker->HandOver(state);
  } else if (playedWeb.Exists()) {
    PlayedAnswer answer = playedWeb->answer(state->request);
    state->Take(std::move(answer.response));
    state->due = Time::UnscaledSeconds() + answer.after;
    playedWeb->waiting.push_back(state);
  } else {
    httpWorker->Start(state);
  }
  return {state};
}

void PlayTheWeb(std::function<PlayedAnswer(const HttpRequest&)> web) { playedWeb->answer = std::move(web); }

void DeliverHttp() {
  auto finished = httpWorker.Exists() ? httpWorker->TakeFinished() : std::vector<std::shared_ptr<CallState>>();
  if (playedWeb.Exists())
    for (auto& call : playedWeb->TakeDue()) finished.push_back(std::move(call));
  for (auto& call : finished) {
    if (call->cancelled) continue;
    call->delivered = true;
    if (!call->done) continue;
    try {
      std::exchange(call->done, nullptr)(call->response);
    } catch (const std::exception& error) {
      LogException(error, "the answer to a request");
    }
  }
}

std::string EncodeSegment(std::string_view text) {
  if (text == "." || text == "..") return {};
  std::string out;
  for (unsigned char c : text) {
    if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
        std::string_view("-._~").find(char(c)) != text.npos) {
      out += char(c);
    } else {
      out += '%';
      out += "0123456789ABCDEF"[c >> 4];
      out += "0123456789ABCDEF"[c & 15];
    }
  }
  return out;
}

}  // namespace engine
