#pragma once
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

// The colours and the course of the glow that a boost gives the hero: its strength, and how white he flashes.
struct ShaderConfiguration {
  engine::Color GlowColorOne = engine::kWhite, GlowColorTwo = engine::kWhite, GlowColorThree = engine::kWhite;
  engine::Curve GlowCurveX, GlowCurveY;
  void Describe(engine::Fields&);
};

// How a timed boost shows on the hero: it comes, warns shortly before its end, and goes. Its sequences have a bookmark
// "Start", and "End" when there is something to see at the end. PickUpsController says when.
class EffectController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();  // once it hangs on the hero
  virtual void StartEffect();
  virtual void DisableEffect(bool immediate);
  void OnUpdate(float timeLeft);  // of the boost, in each frame
  void HideExtraParts();
  void ShowExtraEffect();  // from its start

  // All shaders see one glow: that of the boost that came last.
  void SetShaderColors() const;
  void SetShaderParameters();
  void UpdateShaderAnimation(float delta);

 protected:
  std::vector<engine::Ref<sequencing::PloverSequence>> Sequences;

 private:
  enum class State { Start, Expiring, Stop };
  void OnSequenceEnd(sequencing::PloverSequence&);
  void ShowObjects(bool show);
  static void ResetShaderParameters();

  std::vector<engine::Ref<engine::SceneObject>> Objects;
  engine::Ref<sequencing::PloverSequence> ExpireSequence;
  float ExpireOffsetFromEnd = 1;                     // seconds
  engine::Ref<engine::SceneObject> ExtraRootEffect;  // outlasts the others, as the pieces of a broken shield
  ShaderConfiguration shaderConfiguration;
  float glowTime_ = 0;
  bool glowing_ = false;
  int ending_ = 0;  // sequences that play their end
  State state_ = State::Stop;
};

class MagnetEffectController : public EffectController {
 public:
  using EffectController::StartEffect;
  void StartEffect(bool isPickup);  // or it came with a ramp
};

}  // namespace game
