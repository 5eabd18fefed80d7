#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct Dialog;

// One line of a talk that is read again, with its speaker's head on the left or on the right.
class DialogItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitData(const Dialog& line);

 private:
  engine::Ref<engine::SceneObject> Leftlog, Rightlog;
  engine::Ref<engine::Image> LeftIcon, RightIcon;
  engine::Ref<engine::Text> LeftLogTxt, RightLogTxt;
};

}  // namespace game
