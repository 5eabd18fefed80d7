#pragma once
// A running engine for a test, with folders of its own that go with it.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/objects/world.h"
#include "engine/platform/log.h"

namespace engine {

struct TestFile {
  std::string name, text;
};

class TestWorld {
 public:
  // `files` are content files by their name below the content folder.
  explicit TestWorld(std::initializer_list<TestFile> files = {}) : folder_(MakeFolder()) {
    std::filesystem::create_directories(folder_ + "/content");
    for (auto& [name, text] : files) {
      std::filesystem::create_directories(std::filesystem::path(folder_ + "/content/" + name).parent_path());
      std::ofstream(folder_ + "/content/" + name) << text;
    }
    listener_ = AddLogListener([this](const LogMessage& message) {
      if (message.type != LogType::Plain) errors_.push_back(message.text);
    });
    Start();
  }
  ~TestWorld() {
    world_.reset();
    RemoveLogListener(listener_);
    std::filesystem::remove_all(folder_);
  }
  TestWorld(const TestWorld&) = delete;

  void Start() {
    world_ = std::make_unique<World>(WorldOptions{{folder_ + "/content", folder_ + "/store", folder_ + "/cache"}});
  }
  void Restart() {  // the same store, a new process's life
    world_.reset();
    Start();
  }
  void Frames(int count = 1, double seconds = 1 / 60.0) {
    for (int i = 0; i < count; ++i) world_->Frame(seconds);
  }
  void Run(double seconds) { Frames(int(seconds * 60 + 0.5)); }

  // Warnings and errors since the last question, a line each.
  std::string Errors() {
    std::string all;
    for (auto& error : errors_) all += error + "\n";
    errors_.clear();
    return all;
  }
  const std::string& Folder() const { return folder_; }
  World* operator->() { return world_.get(); }

 private:
  static std::string MakeFolder() {
    std::string name = std::filesystem::temp_directory_path() / "rufo-test-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("can't make a folder for the test");
    return name;
  }
  std::string folder_;
  std::vector<std::string> errors_;
  int listener_ = 0;
  std::unique_ptr<World> world_;
};

}  // namespace engine
