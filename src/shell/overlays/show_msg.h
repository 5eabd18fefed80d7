#pragma once
#include <string>

#include "engine/objects/component.h"

namespace engine {
class Text;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

// A toast, at the root of its template. CreateShowMsgManager makes and reuses them.
class ShowMsg : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  virtual void showMsgString(const std::string& text);

 protected:
  void Play();
  engine::Ref<engine::Text> text_;

 private:
  void Ended(sequencing::PloverSequence& sequence);
};

// Tells of a changed attribute of the player, gains and losses each in their own colour.
class PlayAttrMsg : public ShowMsg {
 public:
  void Describe(engine::Fields&) override;
  using ShowMsg::showMsgString;
  virtual void showMsgString(const std::string& text, int color);  // 1: a gain

 private:
  engine::Ref<engine::Text> loss_;
};

}  // namespace game
