#pragma once
// Reads what runs and screens are made of before they open: a little after each frame, from the start of the game on.
// What is needed earlier is read then, and the frame takes longer.
#include <functional>
#include <vector>

namespace game {

class LoadAhead {
 public:
  LoadAhead();
  // One file, and more until so many seconds have passed. False when nothing is left.
  bool Continue(double seconds);

 private:
  void Read(const char* folder);
  void ReadPictures();
  void KeepRoom();
  std::vector<std::function<void()>> steps_;
  size_t next_ = 0;
};

}  // namespace game
