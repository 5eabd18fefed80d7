#pragma once
// A web server on this machine for tests: every connection brings one request and gets the bytes that `answer` returns.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LoopbackServer {
 public:
  struct Request {
    std::string method, path, headers, body;  // headers as they came, first line included
  };

  // Called on a thread for each connection, so it may block; nothing is sent for an empty text.
  explicit LoopbackServer(std::function<std::string(const Request&)> answer) : answer_(std::move(answer)) {
    setenv("no_proxy", "127.0.0.1", 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);  // port 0: a free one
    listen(listener_, 64);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    accepting_ = std::thread([this] { Accept(); });
  }
  ~LoopbackServer() {
    shutdown(listener_, SHUT_RDWR);
    accepting_.join();
    for (int connection : connections_) shutdown(connection, SHUT_RDWR);
    for (auto& thread : threads_) thread.join();
    for (int connection : connections_) close(connection);
    close(listener_);
  }
  LoopbackServer(const LoopbackServer&) = delete;

  static std::string Answer(int status, const std::string& body, const std::string& headers = {}) {
    return "HTTP/1.1 " + std::to_string(status) + " X\r\nConnection: close\r\n" + headers +
           "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }

  std::string url;  // without a final "/"

 private:
  void Accept() {
    for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) {
      connections_.push_back(connection);
      threads_.emplace_back([this, connection] { Serve(connection); });
    }
  }
  void Serve(int connection) {
    std::string text;
    size_t end = 0, bodySize = 0;
    while (end == 0 || text.size() < end + bodySize) {
      char piece[4096];
      ssize_t got = recv(connection, piece, sizeof piece, 0);
      if (got <= 0) return;
      text.append(piece, size_t(got));
      if (end > 0 || text.find("\r\n\r\n") == text.npos) continue;
      end = text.find("\r\n\r\n") + 4;
      size_t length = text.find("Content-Length: ");
      if (length < end) bodySize = std::stoul(text.substr(length + 16));
    }
    size_t space = text.find(' '), second = text.find(' ', space + 1);
    std::string reply = answer_(
        {text.substr(0, space), text.substr(space + 1, second - space - 1), text.substr(0, end), text.substr(end)});
    send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
    shutdown(connection, SHUT_WR);
  }

  std::function<std::string(const Request&)> answer_;
  int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  std::vector<int> connections_;  // the accepting thread's, until it has ended
  std::vector<std::thread> threads_;
  std::thread accepting_;
};
