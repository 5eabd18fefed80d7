#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace game {

class ImageTextController;

// The balances of the level select (@widgets/top_currency): gold, magatama, and either the strength or one item. Its
// buttons to get more are hidden until the screen shows them; none of them leads anywhere.
class TopCurrency : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;

  void Init() { SetViewToStrength(); }
  void SetViewToStrength();
  void SetViewToItem(int itemId);
  void UpdateItems();
  void UpdateCurrency(const engine::Value& = {});
  void ShowCurrency(int gold, int magatama);  // what he had, while what he has gained is on its way

  void SetAddStrengthVisible(bool visible);
  void SetAddGoldVisible(bool visible);
  void SetAddJadeVisible(bool visible);
  void SetAddItemVisible(bool visible);

 private:
  static constexpr int kNoItem = -1;
  void OnItemChanged(const engine::Value& itemId);

  engine::Ref<engine::Button> btn_addEnegy, btn_addGold, btn_addJade, btn_addItem;
  engine::Ref<ImageTextController> ilb_gold, ilb_jade, ilb_item;
  engine::Ref<engine::Image> img_item;
  engine::Ref<engine::SceneObject> m_ItemGroup, m_StrengthGroup;
  int m_ItemId = kNoItem;
};

}  // namespace game
