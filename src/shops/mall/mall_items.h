#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

namespace game {

struct MallGoods;

// Base of the mall's cells. Each is authored with the id of its row in MallGoods.
class MallItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  virtual void SetData(const MallGoods&) {}  // throws when the row hasn't as many goods as the cell shows

 private:
  int GoodsId = 0;
};

// A box, for magatama or for a video.
class MallBoxItem : public MallItem {
 public:
  void Describe(engine::Fields&) override;
  void SetData(const MallGoods& row) override;

 private:
  engine::Ref<engine::Text> name_, CostText, Tips;
  engine::Ref<engine::Image> Background, ItemIcon;
  engine::Ref<engine::SceneObject> FreeIcon;  // lies over the price
  engine::Ref<engine::Button> button_;
  std::vector<engine::Ref<engine::Sprite>> SpritesBG;
};

// Two goods for one price.
class MallCombinItem : public MallItem {
 public:
  void Describe(engine::Fields&) override;
  void SetData(const MallGoods& row) override;

 private:
  std::array<engine::Ref<engine::Text>, 2> names_, counts_;
  std::array<engine::Ref<engine::Image>, 2> icons_;
  engine::Ref<engine::Text> TotalPrice;
};

// Two goods at a discount, for a limited time.
class MallGiftBagItem : public MallItem {
 public:
  void Describe(engine::Fields&) override;
  void SetData(const MallGoods& row) override;

 private:
  bool ShowTimeLeft(const std::string& period);  // false when it is over
  engine::Routine CountDown(std::string period);

  std::array<engine::Ref<engine::Text>, 2> names_;
  std::array<engine::Ref<engine::Image>, 2> icons_;
  engine::Ref<engine::Text> Discount, Price, OldPrice, time_;
};

// A pack of magatama for real money: the only thing that the mall really sells.
class MallMagatamaItem : public MallItem {
 public:
  void Describe(engine::Fields&) override;
  void SetData(const MallGoods& row) override;

 private:
  engine::Ref<engine::Text> name_, AddMagaText, CostText;
  engine::Ref<engine::Image> ItemIcon;
  engine::Ref<engine::Button> button_;
};

}  // namespace game
