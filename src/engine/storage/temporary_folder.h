#pragma once
// A new, empty folder among the system's temporary ones. It goes with all it holds when this object does.
#include <string>

namespace engine {

class TemporaryFolder {
 public:
  TemporaryFolder();  // throws when the system gives none
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;
  const std::string& Path() const { return path_; }

 private:
  std::string path_;
};

}  // namespace engine
