#pragma once
// Colours that cover the run camera's picture: quads in front of it, off while idle. Their owners step them each frame.
#include "engine/drawing/shader_values.h"
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"

namespace engine {
class Renderer;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

// Base of those that follow a curve: how much they cover, over 0 to 1.
class CurveFade : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() { ForceStopFade(); }
  void ForceStopFade();
  bool Showing() const;
  float Transparency() const { return transparency_; }  // 1 covers everything

  bool Paused = false;

 protected:
  void Begin(float speed, float time);
  void Show(float transparency);

  engine::Curve curve_;
  float Timer = 0, Speed = 1;

 private:
  engine::Ref<engine::Renderer> MeshRenderer;
  engine::ValueBlock values_;  // kept, so that a fade takes no memory
  float transparency_ = 0;
};

// White comes and stays until it is told to go.
class FadeInFadeOutController : public CurveFade {
 public:
  void Describe(engine::Fields&) override;
  void FadeIn(float speed, float delay, engine::Delegate<void()> action = {});  // the action comes at full white
  void FadeOut(float speed, float delay);  // calls an action that still waits, at its end
  void FadeInInstant();
  void FadeOutInstant() { ForceStopFade(); }
  void TryInvokeAction();
  void OnUpdate();

 private:
  bool FadingIn = true, FinishedFade = false;
  float Delay = 0;  // seconds
  engine::Delegate<void()> FadeAction;
};

// A colour comes and goes by itself; what it hides happens at its peak.
class DipToWhiteController : public CurveFade {
 public:
  void Describe(engine::Fields&) override;
  void Fade(float speed, float peakTime, engine::Delegate<void()> peak);
  void OnUpdate();

 private:
  bool KeepStateAfterFinish = false;
  float DelegateTime = 0.5f;
  engine::Delegate<void()> PeakDelegate;
};

// The same by a sequence with the bookmarks "FadeIn" and "FadeOut": hides the change of scene in a boss fight.
class DipToPloverSequenceController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake();
  void FadeInOut(engine::Delegate<void()> peak);
  void FadeIn();
  void FadeOut();
  void Reset();

 private:
  void Stopped(sequencing::PloverSequence&);

  engine::Ref<sequencing::PloverSequence> Sequence;
  engine::Ref<engine::Renderer> Renderer;
  engine::Delegate<void()> PeakDelegate;
  bool IsFadeIn = false;
};

}  // namespace game
