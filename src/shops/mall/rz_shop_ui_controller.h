#pragma once
#include <map>
#include <string>

#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Sprite;
class SpriteAtlas;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct PayConfig;

// The card of one pack. All of it buys, not only its button.
class RZShopItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void initItem(const PayConfig& pack, engine::Sprite* picture, engine::Sprite* card);  // null leaves what is authored
  void RegisiterbuyButton(FCGameStateManager& states);

 private:
  engine::Ref<GameActionButton> buybtn1, buybtn2;
  engine::Ref<engine::Image> PurchaseCurrencyIcon, Card;
  engine::Ref<engine::Text> PurchaseCount, CostCount;
  std::string iapid;
};

class RZShopUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void initializeItem(const PayConfig& pack);  // adds its card
  void Init();
  void ShowLoadingPage();  // takes every touch while a purchase runs
  void HideLoadingPage();

 private:
  engine::Ref<engine::SceneObject> ShopItemRoot, ShopItemPrefab, LoadingPage;
  engine::Ref<GameActionButton> closeButton;
  engine::Ref<engine::SpriteAtlas> Atlas;
  std::map<std::string, engine::Ref<engine::Sprite>> Cards;  // what lies behind a picture, by that one's name
  engine::Ref<sequencing::PloverSequence> TitleAnimation;
};

}  // namespace game
