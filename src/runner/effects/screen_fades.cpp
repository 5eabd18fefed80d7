#include "runner/effects/screen_fades.h"

#include "engine/drawing/renderer.h"
#include "engine/objects/time.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(CurveFade);
CLASS(FadeInFadeOutController);
CLASS(DipToWhiteController);
CLASS(DipToPloverSequenceController).Needs(engine::Bookmark, "FadeIn", "FadeOut");

// --- by a curve ---

void CurveFade::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MeshRenderer", MeshRenderer);
}

bool CurveFade::Showing() const { return MeshRenderer->Enabled(); }

void CurveFade::ForceStopFade() {
  transparency_ = 0;
  MeshRenderer->SetEnabled(false);
}

void CurveFade::Show(float transparency) {
  static const engine::ShaderName name("_Transparency");
  transparency_ = transparency;
  values_ = MeshRenderer->Values();
  values_.SetFloat(name, transparency);
  MeshRenderer->SetValues(values_);
  MeshRenderer->SetEnabled(true);
}

void CurveFade::Begin(float speed, float time) {
  Speed = speed;
  Timer = time;
  Paused = false;
  Show(engine::Clamp01(curve_.Evaluate(time)));
}

// --- white that stays ---

void FadeInFadeOutController::Describe(engine::Fields& f) {
  CurveFade::Describe(f);
  f("FadingCurve", curve_);
}

void FadeInFadeOutController::FadeIn(float speed, float delay, engine::Delegate<void()> action) {
  Begin(speed, 0);
  Delay = delay;
  FadingIn = true;
  FinishedFade = false;
  if (action) FadeAction = std::move(action);
}

void FadeInFadeOutController::FadeOut(float speed, float delay) {
  Begin(speed, 0.5f);
  Delay = delay;
  FadingIn = FinishedFade = false;
}

void FadeInFadeOutController::FadeInInstant() {
  Begin(Speed, 0.5f);
  Delay = 0;
  FadingIn = FinishedFade = true;
  Show(1);
}

void FadeInFadeOutController::TryInvokeAction() {
  if (auto action = std::exchange(FadeAction, {})) action();
}

void FadeInFadeOutController::OnUpdate() {
  if (Delay > 0) {
    Delay -= engine::Time::Delta();
    return;
  }
  if (!Showing() || Paused) return;
  const float end = FadingIn ? 0.5f : 1;
  if (Timer < end) Timer += engine::Time::Delta() * Speed;
  Show(engine::Clamp01(curve_.Evaluate(std::min(Timer, end))));
  if (Timer < end) return;
  if (!FadingIn) ForceStopFade();
  if (!std::exchange(FinishedFade, true)) TryInvokeAction();  // last: it may begin the next fade
}

// --- a dip ---

void DipToWhiteController::Describe(engine::Fields& f) {
  CurveFade::Describe(f);
  f("DipToBlackAC", curve_)("KeepStateAfterFinish", KeepStateAfterFinish);
}

void DipToWhiteController::Fade(float speed, float peakTime, engine::Delegate<void()> peak) {
  Begin(speed, 0);
  DelegateTime = peakTime;
  PeakDelegate = std::move(peak);
}

void DipToWhiteController::OnUpdate() {
  if (!Showing() || Paused) return;
  Timer += engine::Time::Delta() * Speed;
  Show(curve_.Evaluate(Timer));
  const bool peak = Timer >= DelegateTime;
  if (Timer > 1 && !KeepStateAfterFinish) ForceStopFade();
  if (!peak) return;
  if (auto call = std::exchange(PeakDelegate, {})) call();
}

// --- by a sequence ---

void DipToPloverSequenceController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Sequence", Sequence)("Renderer", Renderer);
}

void DipToPloverSequenceController::OnAwake() {
  Renderer->SetEnabled(false);
  Sequence->e_OnEndDelegate.Clear();
  Sequence->e_OnEndDelegate.Add(this, &DipToPloverSequenceController::Stopped);
}

void DipToPloverSequenceController::FadeInOut(engine::Delegate<void()> peak) {
  PeakDelegate = std::move(peak);
  Renderer->SetEnabled(true);
  FadeIn();
}

void DipToPloverSequenceController::FadeIn() {
  IsFadeIn = true;
  Sequence->Play("FadeIn", false);
}

void DipToPloverSequenceController::FadeOut() { Sequence->Play("FadeOut", false); }

void DipToPloverSequenceController::Stopped(sequencing::PloverSequence&) {
  if (!std::exchange(IsFadeIn, false)) return Renderer->SetEnabled(false);
  if (auto peak = PeakDelegate) peak();
  FadeOut();
}

void DipToPloverSequenceController::Reset() {
  PeakDelegate = {};  // before the sequence stops, which would else change the scene
  IsFadeIn = false;
  Sequence->Stop();
  Renderer->SetEnabled(false);
}

}  // namespace game
