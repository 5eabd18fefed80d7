#pragma once
// One request to our backend. This edition has none: a call prepares everything, sends nothing, and is answered with a
// fixed refusal that comes without headers.
#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <stop_token>
#include <string>
#include <string_view>

#include "engine/objects/routine.h"

namespace engine {
class Json;
}

namespace game {

class MainExecutor;

class RestCallException : public std::runtime_error {
  using std::runtime_error::runtime_error;
};
// Unused in this edition.
class TimeoutException : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Unused in this edition.
class RestCall {
 public:
  using Headers = std::map<std::string, std::string>;
  struct Header {
    static constexpr const char *UserAgent = "USER-AGENT", *AcceptEncoding = "ACCEPT-ENCODING",
                                *ContentEncoding = "CONTENT-ENCODING", *ContentType = "CONTENT-TYPE";
  };
  struct ContentEncoding {
    static constexpr const char* Gzip = "gzip";
  };
  struct ContentType {
    static constexpr const char* Json = "application/json";
  };

  RestCall(std::string_view url, Headers headers) : RestCall(url, std::nullopt, std::move(headers)) {}
  RestCall(std::string_view url, const std::optional<std::string>& body, Headers headers);
  virtual ~RestCall() = default;
  static std::string FixUrl(std::string_view url);

  engine::Routine Execute();  // on the main thread, once
  bool Done() const { return ResponseHeaders.has_value(); }
  void CheckForError() const;                            // throws a RestCallException when the call failed
  static engine::Json ParseBody(std::string_view body);  // a document, or a RestCallException

  const std::string& Url() const { return url_; }
  const std::optional<std::string>& Body() const { return body_; }  // as it would be sent
  const Headers& RequestHeaders() const { return headers_; }

  std::string Error;
  std::optional<Headers> ResponseHeaders;
  std::string ResponseBody;

 protected:
  virtual engine::Routine ExecuteInternal();
  void MarkRunning();
  bool running_ = false;

 private:
  std::string url_;
  std::optional<std::string> body_;
  Headers headers_;
};

// For other threads, which wait while the main thread makes the request. Both share the call: whoever waits may give up
// first. Unused in this edition.
class ThreadedRestCall : public RestCall, public std::enable_shared_from_this<ThreadedRestCall> {
 public:
  using RestCall::RestCall;
  void Start(MainExecutor& executor);
  // All of it at once: the answer's body, or the exception that says why there is none.
  static std::string Fetch(MainExecutor& executor, int timeoutMs, std::string_view url, Headers headers,
                           const std::optional<std::string>& body = std::nullopt);
  // Throws a TimeoutException when nothing comes for so long. Never on the main thread, which couldn't answer then.
  // When the app ends meanwhile, the call fails at once.
  const Headers& WaitForResponse(int timeoutMs);

 private:
  static engine::Routine Run(std::shared_ptr<ThreadedRestCall> call);
  std::mutex lock_;
  std::condition_variable answered_;
  std::stop_token executorEnded_;
};

}  // namespace game
