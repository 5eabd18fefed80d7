#pragma once
#include "engine/objects/component.h"

namespace engine {
class Text;
}

namespace game {

class CoinChangeAniController;

// Gold, magatama and gems at the top of a screen (@widgets/top_panel). A gain counts up after a second, spending shows
// at once. All panels share the root's record of what was shown, so what was won elsewhere counts up here.
class TopPanel : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void FrameTick() override;
  void SetDelayTime(float seconds);  // until the count begins

 private:
  void OnItemChanged(const engine::Value& itemId);
  void TakeTargets();
  void ComputeSteps();
  void BeginCount();
  bool CountUp();  // by one step; false when the count is over
  void Finish();
  void ShowValues();

  engine::Ref<engine::Text> lb_gold;
  engine::Ref<engine::Text> lb_token;
  engine::Ref<engine::Text> lb_jade;  // shows the gems
  engine::Ref<CoinChangeAniController> CoinData;
};

}  // namespace game
