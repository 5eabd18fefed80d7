#pragma once
#include <vector>

#include "data/items/reward_type.h"
#include "engine/content/describe.h"
#include "engine/interface/event_system.h"
#include "progression/rewards/reward_config.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class StatePlayer;
class Text;
class VertexGradient;
}  // namespace engine

namespace sequencing {
class PloverSequence;
}

namespace game {

class GameActionButton;
class Localizer;

struct RouletteRewardItem : RewardItem {
  int Index = 0;  // of the piece that it is on
  bool IsJackpot = false;
  DESCRIBE(Type, Amount, RelativeProbability, Index, IsJackpot)
};

class RewardWheelPiece : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetData(int amount, RewardType type, bool isJackpot);
  void SetGradientColors(engine::Color top, engine::Color bottom);

 private:
  engine::Ref<engine::Image> JackpotImage, IconImage;
  engine::Ref<engine::Text> AmountText;
  engine::Ref<engine::VertexGradient> BackgroundGradient;
};

// Turns a swipe over the wheel into a spin.
class RewardWheelInputController : public engine::Component, public engine::IPointerDrag {
 public:
  void OnEndDrag(engine::PointerEvent& event) override;
};

// The wheel: sixteen pieces under a pointer. Its clips spin it, and turn the chosen piece up while it is too fast to
// see.
class RouletteUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  struct Options {
    bool offerAd = false;  // a turn costs a video
    bool canShowInfoButton = false;
    bool playIntro = false;
  };
  void Init(const Options& options);
  void SetData(int selectedIndex, const std::vector<RouletteRewardItem>& rewards, bool isJackpotSelected);
  void SpinWheel(bool rotateRight);
  void PositionReward();
  void SpinEnded();
  void PlayJackpot();

  engine::Delegate<void()> OnWheelSpinEnd;

 private:
  int SelectColors(RewardType type, int previous, int first) const;  // a pair that is neither

  engine::Ref<GameActionButton> CloseButton, SpinItButton, InfoButton;
  engine::Ref<Localizer> SpinItText;
  std::vector<engine::Ref<engine::SceneObject>> PiecesTransforms;
  engine::Ref<engine::SceneObject> PiecesWrapperTransform, PiecePrefab, JackpotParticles;
  engine::Ref<engine::StatePlayer> Animator;
  engine::Ref<sequencing::PloverSequence> SpinWheelSoundSequence, DialogUISequence;
  engine::Ref<RewardWheelInputController> Input;
  std::vector<engine::Color> colors;  // in pairs: a piece's outer and inner end
  int SelectedIndex = 0;
};

// Beside the wheel's player: takes the events of its clips.
class RewardWheelAnimationEvents : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SpinEnded() { Wheel->SpinEnded(); }
  void PositionReward() { Wheel->PositionReward(); }

 private:
  engine::Ref<RouletteUIController> Wheel;
};

}  // namespace game
