#pragma once
// Keeps a second program away from a folder for as long as it lives. The system lets go of it when the process ends,
// also by a kill.
#include <string>

namespace engine {

class FolderLock {
 public:
  explicit FolderLock(const std::string& folder);  // makes the folder when it is missing
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

  // False also where the folder can't be locked at all: that must not keep a player from playing.
  bool HeldByAnother() const { return heldByAnother_; }

 private:
  int file_ = -1;
  bool heldByAnother_ = false;
};

}  // namespace engine
