#pragma once
#include <vector>

#include "data/config/table.h"
#include "data/enums.h"
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

// One goal of a level, with its star (@widgets/levels/goal).
class GameLevelMissionItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  enum class MissionEnterType { Enter, Pause, End };  // the screen that it is on
  void InitItem(int goalId, MissionEnterType screen, bool earned);
  static void InitAll(const std::vector<engine::Ref<GameLevelMissionItem>>& rows,
                      MissionEnterType screen);  // of the chosen level

 private:
  engine::Ref<engine::Image> img_star, img_bg, img_check;
  engine::Ref<engine::Text> lb_desc;
};

// The stars that a level has earned, from the left.
class CommonGameLevelStar : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitStars(int count);
  void InitStarsFx(int count);  // each with its effect

 private:
  std::vector<engine::Ref<engine::Image>> stars;
  std::vector<engine::Ref<engine::SceneObject>> starsFx;
};

// What a level will pay.
class GameLeveRewards : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitRewards(const ItemPairs& rewards);

 private:
  engine::Ref<engine::SceneObject> content, Item;
};

// What a level has paid.
class CommonRewardsUI : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitRewards(const ItemPairs& rewards, bool isFirst);
  void UpdateDoubleRewards();
  bool IsIncludeGold() const { return Includes(ItemType::Gold); }
  bool IsIncludeJad() const { return Includes(ItemType::Token); }

 private:
  bool Includes(ItemType type) const;

  engine::Ref<engine::SceneObject> content, CommonItemUI;
};

// The cost on a button. Unused in this edition.
class CommonGameLevelBtn : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitInfo(int cost);

 private:
  engine::Ref<engine::Text> lb_cost;
};

// Shows what a gift box of a world holds.
class GameLeveBoxInfo : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void InitUI(int giftId, bool opened);

 private:
  engine::Ref<engine::Button> m_CloseBtn;
  engine::Ref<engine::Text> m_BoxNameText;
  engine::Ref<engine::Text> m_ChoiceText;  // how many of them he may choose
  engine::Ref<engine::SceneObject> m_Parent, m_Item;
};

}  // namespace game
