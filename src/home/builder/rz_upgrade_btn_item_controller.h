#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class Sprite;
class Text;
class UiRect;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class FCGameStateManager;
class GameActionButton;
class SkewedRectangle;
struct RZAttractionData;

// The button at an attraction that isn't whole yet: its price, perhaps a video, and a bar with a field for each repair.
class RZUpgradeBtnItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;

  void InitData(FCGameStateManager& gameStateManager, const RZAttractionData& attraction);
  void RefreshBtnShow(bool inCoins, int level, int price);  // once for each button
  void ShowPayable(engine::Sprite* tooDear);                // its background when the price can't be paid, else null
  void RefreshShowVideoBtn(bool show);                      // it is seen only while a video is ready
  void PlayEnterAnimation();
  void PlayExitAnimation();
  const RZAttractionData& GetAttractionData() const { return *AttractionData; }

 private:
  void SetLineShow(int levelCount);

  engine::Ref<GameActionButton> VideoBtn, CoinsBtn, JadeBtn;
  engine::Ref<sequencing::PloverSequence> SeqBtns;
  engine::Ref<engine::Text> CoinsText, JadeText;
  engine::Ref<SkewedRectangle> FillImg;
  engine::Ref<engine::Image> CoinsBtnBg, JadeBtnBg;
  engine::Ref<engine::SceneObject> CoinsRedPos, JadeRedPos;
  engine::Ref<engine::UiRect> LineParent;
  engine::Ref<engine::Sprite> payable_;  // its background else
  const RZAttractionData* AttractionData = nullptr;
  bool IsCanShowVideo = false;
};

}  // namespace game
