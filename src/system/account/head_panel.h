#pragma once
#include <optional>
#include "engine/interface/event_system.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

// One of the pictures that a player can have as his own, with the marks for worn and locked.
class HeadPanel : public engine::Component, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void OnPointerClick(engine::PointerEvent&) override;

  void Init(int itemId, int ownedCount, bool showMarks);
  void setClickFunc(engine::Delegate<void(int)> clicked) { m_onClickAction = std::move(clicked); }  // gets the item

 private:
  engine::Ref<engine::Image> HeadIcon;
  engine::Ref<engine::SceneObject> m_Dressed, m_Locked, m_RedPoint;
  int m_itemId = 0;
  engine::Delegate<void(int)> m_onClickAction;
};

// Any player's picture, in the lists of the arena.
class PlayerHeadComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int itemId);
  void Init(engine::Sprite* sprite);
  void Init(const std::optional<std::string>& head);  // one that isn't ours leaves the picture as it is

 private:
  engine::Ref<engine::Image> m_ImageIcon, m_ImageFrame, m_ImageBottom;
};

}  // namespace game
