#pragma once
// Requests on a worker thread; answers come on the main thread, in a later frame, never inside the call that started
// them. file: addresses and plain paths are read too, and finish by the next frame.
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct HttpRequest {
  std::string url{};
  std::string method = "GET";
  std::vector<std::pair<std::string, std::string>> headers{};
  std::string body{};
  std::string saveTo{};  // a file for the answer's body when the status is a good one; it takes its place when complete
  int redirects = 5;     // more are an error; with 0 the answer is the redirection itself
  double timeout = 30;   // seconds over all; 0: no limit. Nothing for 30 seconds is always an error
  int64_t most = 32 << 20;  // bytes of the answer's body; more are an error
  std::string sum{};        // the SHA-256 of the body that is wanted, in hexadecimal digits; another body is an error
  double grace = 0;         // seconds that the end of the root waits for it, at most: for what must still arrive
};

struct HttpResponse {
  int status = 0;     // 0 when nothing came or not all of it; 200 for files
  std::string error;  // why
  std::string body;   // empty when it went to a file
  std::vector<std::pair<std::string, std::string>> headers;
  bool NetworkError() const { return status == 0; }
  bool Ok() const { return status >= 200 && status < 300; }
};

// A running request. Dropping the last copy of the handle doesn't cancel it; the end of the root does, after its grace.
class HttpCall {
 public:
  bool Done() const;
  float Progress() const;                // of the answer's body, 0 to 1; 0 while its size isn't known
  const HttpResponse& Response() const;  // empty until done
  void Cancel();                         // `done` is never called then, and Done() stays false
  struct State;
  std::shared_ptr<State> state;
};

HttpCall StartHttp(HttpRequest request, std::function<void(const HttpResponse&)> done = {});
void DeliverHttp();  // called once a frame by the engine

// Plays the web until the root ends, so that a session repeats: nothing leaves this machine, and answers come after so
// many seconds of frames.
struct PlayedAnswer {
  HttpResponse response;
  double after = 0;
};
void PlayTheWeb(std::function<PlayedAnswer(const HttpRequest&)> web);

// One part of an address, with everything encoded that could end it; "" for "", "." and "..".
std::string EncodeSegment(std::string_view text);

}  // namespace engine
