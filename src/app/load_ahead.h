#pragma once
// Reads what runs and screens are made of before they open, and compiles its shaders: a little after each frame, from
// the start of the game on. What is needed earlier is read then, and the frame takes longer.
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/objects/object.h"

namespace engine {
class SceneObject;
class Texture;
}  // namespace engine

namespace game {

class LoadAhead {
 public:
  LoadAhead();
  // At most one picture, then files until so many seconds have passed. False when nothing is left.
  bool Continue(double seconds);

 private:
  void Read(const char* folder);
  void CompileShaders(const engine::SceneObject& object);
  void KeepRoom();
  void ContinuePictures();

  std::deque<std::function<void()>> steps_;
  const std::vector<std::string> pictures_;
  size_t nextPicture_ = 0;
  std::vector<engine::Ref<engine::Texture>> decoding_;
};

}  // namespace game
