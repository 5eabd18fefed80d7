#include "foundation/common/rest_call.h"

#include "engine/text/json.h"
#include "engine/text/unicode.h"
#include "foundation/logging/assert.h"
#include "foundation/threading/executor.h"
#include "foundation/util/gzip.h"

namespace game {

using namespace engine;

namespace {

constexpr size_t kPlainBody = 200;  // UTF-16 units; longer ones are compressed
constexpr const char* kRefusal =
    R"({"error":{"errors":[{"detail":"Expecting 'app' not to be null."}],"status":400,"reason":"Bad Request"}})";

}  // namespace

RestCall::RestCall(std::string_view url, const std::optional<std::string>& body, Headers headers)
    : url_(FixUrl(url)), body_(body), headers_(std::move(headers)) {
  headers_[Header::AcceptEncoding] = ContentEncoding::Gzip;
  std::string& agent = headers_[Header::UserAgent];
  agent += agent.empty() ? ContentEncoding::Gzip : std::string(" ") + ContentEncoding::Gzip;
  if (body && UnitLength(*body) > kPlainBody) {
    body_ = Gzip::CompressUtf8String(*body);
    headers_[Header::ContentEncoding] = ContentEncoding::Gzip;
  }
}

std::string RestCall::FixUrl(std::string_view url) { return std::string(StringUtils::Trim(url)); }

void RestCall::MarkRunning() {
  Assert::State(!running_, "Already started");
  running_ = true;
}

Routine RestCall::Execute() {
  MarkRunning();
  co_await ExecuteInternal();
}

Routine RestCall::ExecuteInternal() {
  co_await NextFrame{};
  ResponseBody = kRefusal;
}

void RestCall::CheckForError() const {
  if (!StringUtils::HasText(Error)) return;
  throw RestCallException("Error in REST response: " + (StringUtils::HasText(ResponseBody) ? ResponseBody : Error));
}

Json RestCall::ParseBody(std::string_view body) {
  if (!StringUtils::HasText(body)) throw RestCallException("Empty response body");
  try {
    Json document = Json::Parse(body);
    if (!document.IsNull()) return document;
  } catch (const JsonError&) {
    throw RestCallException("Invalid response body");
  }
  throw RestCallException("Empty response body");
}

void ThreadedRestCall::Start(MainExecutor& executor) {
  {
    std::lock_guard lock(lock_);
    MarkRunning();
    executorEnded_ = executor.Ended();
  }
  executor.Post({&executor, [&executor, call = shared_from_this()] { executor.StartRoutine(Run(call)); }});
}

std::string ThreadedRestCall::Fetch(MainExecutor& executor, int timeoutMs, std::string_view url, Headers headers,
                                    const std::optional<std::string>& body) {
  auto call = std::make_shared<ThreadedRestCall>(url, body, std::move(headers));
  call->Start(executor);
  call->WaitForResponse(timeoutMs);
  call->CheckForError();
  return call->ResponseBody;
}

Routine ThreadedRestCall::Run(std::shared_ptr<ThreadedRestCall> call) {
  co_await call->ExecuteInternal();
  std::lock_guard lock(call->lock_);
  call->answered_.notify_one();
}

const RestCall::Headers& ThreadedRestCall::WaitForResponse(int timeoutMs) {
  const std::stop_callback giveUp(executorEnded_, [this] {
    std::lock_guard lock(lock_);
    Error = "The app is ending.";
    answered_.notify_one();
  });
  std::unique_lock lock(lock_);
  Assert::State(running_, "Not started yet");
  while (!ResponseHeaders && !StringUtils::HasText(Error)) {
    if (answered_.wait_for(lock, std::chrono::milliseconds(timeoutMs)) == std::cv_status::timeout)
      throw TimeoutException("The server didn't answer in time.");
  }
  static const Headers none;
  return ResponseHeaders ? *ResponseHeaders : none;
}

}  // namespace game
