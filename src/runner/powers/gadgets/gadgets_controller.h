#pragma once
#include "runner/powers/gadgets/hologram.h"
#include "shell/states/scene_controller.h"

namespace engine {
class AnimationClip;
class ClipAnimation;
}  // namespace engine

namespace sequencing {
class PloverSequence;
}

namespace game {

class GadgetState;
class GadgetsManager;
class SpriteTextFor3D;
struct GadgetsStateData;

// Hears the end of the model's clips.
class GadgetEvents : public engine::Component {
 public:
  void OnAnimationEnd() { OnAnimationFinish(); }
  engine::Event<> OnAnimationFinish;
};

// The model on the gadget's screen. It turns, and is a hologram until the player has one.
class GadgetController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(bool isGadgetAvailable);
  void EnableHologramAndLights(bool enable);
  void PlayRotateAnimation();
  void PlayPurchaseAnimation();  // once; then it turns again
  void SetRimLightColor(engine::Color color);
  engine::Quat GetCurrencyPreviewRotation() const { return engine::EulerRotation(CurrencyRotation); }

  HologramLook look;

 private:
  void OnPurchaseAnimationEnd();

  engine::Ref<engine::ClipAnimation> Animation;
  engine::Ref<engine::AnimationClip> RotationClip, PurchaseClip;  // both among the player's clips
  std::vector<engine::Ref<engine::Renderer>> Renderers;
  engine::Ref<GadgetEvents> gadgetEvents;
  engine::Vec3 CurrencyRotation{0};  // Euler angles
};

// The scene behind the gadget's screen: the model on its stand, with the number that the player has.
class GadgetsController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void Init(GadgetsManager& manager, const GadgetsStateData& data, GadgetState& state, int numOfGadgets,
            bool introAnimation);
  void RefreshGadgetScreen(int numOfGadgets);  // one more was bought
  void OnGadgetPurchased();
  void OnExit();
  float TimeInGadgetScreen() const;  // seconds

  // Its sequences call these.
  void ExitGadgetState();
  void RefreshUi();
  void UnlockEnd();

  float FlareShineLevel = FlareShineLevelMin;  // rises with each purchase

 private:
  static constexpr float FlareShineLevelMin = 0.6f, FlareShineLevelMax = 3;

  engine::Ref<GadgetController> gadgetController;
  engine::Ref<SpriteTextFor3D> spriteTextFor3D;
  engine::Ref<sequencing::PloverSequence> IntroAnimation, GadgetBuyAnimation;
  engine::Vec3 rootOffset{-4, 0, 0};
  engine::Ref<GadgetState> gadgetState;
  int NumOfGadgets = 0;
  double TimeWhenEnterInGadgetsScreen = 0;
};

}  // namespace game
