/*
 * Writes a run's score and multiplier to two text controllers, and drives the sequence that cleans
 * an upgraded attraction. For the upgrade, Init comes first, because it reads the authored
 * tangents that AnimateShow mirrors. AnimateShow then stores the attraction and its starting dirt
 * and plays the sequence. Through the bound members, SetCleanProgress and SetShineColor carry the
 * animated values on to the attraction's materials.
 */
#include "runner/hud/score_panel_controller.h"

#include "engine/drawing/camera.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "home/gallery_builder/attraction_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/text/image_text_controller.h"

namespace game {

CLASS(ScorePanelController).MustBind();
BIND_MEMBERS(ScorePanelController)
    .Field<&ScorePanelController::CleanProgress>("CleanProgress")
    .Call<&ScorePanelController::SetCleanProgress>("SetCleanProgress")
    .Field<&ScorePanelController::ShineColor>("ShineColor")
    .Call<&ScorePanelController::SetShineColor>("SetShineColor");

namespace {

void Imitate(engine::Camera& own, const engine::Camera& other) {
  own.CopySettings(other);
  own.Node().SetPosition(other.Node().Position());
  own.Node().SetRotation(other.Node().Rotation());
}

}  // namespace

void ScorePanelController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerScoreImageTextController", RunnerScoreImageTextController);
  f("RunnerMultiplierImageTextController", RunnerMultiplierImageTextController);
  f.Optional("MultiplierSequence", MultiplierSequence).Optional("UiCamera", UiCamera);
  f.Optional("WorldCamera", WorldCamera);
}

void ScorePanelController::SetHighScoreData(int64_t score) {
  // The exchange stores the new score and yields the old one, so comparing and remembering are one
  // step. Until Init has run, the remembered score is 0, and a first score of 0 writes nothing.
  if (std::exchange(PreviousScore, score) != score)
    RunnerScoreImageTextController->SetText(engine::Format("{0:N0}", score));
}

void ScorePanelController::SetMultiplier(int64_t multiplier) {
  if (std::exchange(PreviousMultiplier, multiplier) != multiplier)
    RunnerMultiplierImageTextController->SetValue(int(multiplier));
}

void ScorePanelController::SetData(int64_t multiplier, int64_t score) {
  SetHighScoreData(score);
  SetMultiplier(multiplier);
}

// --- the effect of an upgrade ---

void ScorePanelController::Init(float dirtContrastFinal) {
  DirtContrastFinal = dirtContrastFinal;
  // The tangents must be read before AnimateShow overwrites these same parameters, or mirrored
  // values could be taken for the authored ones.
  tangentStart_ = MultiplierSequence->GetVectorParameter("VfxTangentStart");
  tangentEnd_ = MultiplierSequence->GetVectorParameter("VfxTangentEnd");
  // No score or multiplier from 0 up equals -1, so the next SetData writes both texts, even for
  // zeros.
  PreviousScore = PreviousMultiplier = -1;
}

void ScorePanelController::AnimateShow(AttractionController& attraction, int levelIndex, engine::Vec4 origin,
                                       const engine::Camera& uiCamera, const engine::Camera& worldCamera) {
  Attraction = attraction;
  LevelIndex = levelIndex;
  engine::Color dirt;
  attraction.GetDirtValuesFromBuilderMaterial(dirt, DirtContrastStart);
  DirtAlphaStart = dirt.a;

  Imitate(*UiCamera, uiCamera);
  Imitate(*WorldCamera, worldCamera);
  // The origin goes from the world camera's viewport into the UI camera's space, where an x of 0
  // or more counts as the right. The tangents are authored for the left, so only their x is
  // negated: (2, 1, 0, 0) becomes (-2, 1, 0, 0).
  const bool onTheRight = uiCamera.ViewportToWorld(worldCamera.WorldToViewport(engine::Vec3(origin))).x >= 0;
  const engine::Vec4 side(onTheRight ? -1 : 1, 1, 1, 1);
  MultiplierSequence->SetVectorParameter("VfxOrigin", origin);
  MultiplierSequence->SetVectorParameter("VfxTangentStart", tangentStart_ * side);
  MultiplierSequence->SetVectorParameter("VfxTangentEnd", tangentEnd_ * side);
  MultiplierSequence->SetBoolParameter("IsLastUpgrade", true);
  MultiplierSequence->Play("CLEAN", false);
}

void ScorePanelController::AnimateHide() { MultiplierSequence->Play("HIDE", false); }

void ScorePanelController::SetCleanProgress(float progress) {
  CleanProgress = progress;
  // The progress is kept even while there is no attraction to pass it to.
  if (!Attraction) return;
  // The alpha falls in a straight line to 0: a start of 0.8 at progress 0.25 gives 0.6. The
  // contrast moves from its start to its final value over the same range.
  Attraction->SetDirtParametersToUpgradeMaterials(DirtAlphaStart * (1 - progress),
                                                  engine::Lerp(DirtContrastStart, DirtContrastFinal, progress));
}

void ScorePanelController::SetShineColor(engine::Color color) {
  if (Attraction) Attraction->SetShineParametersToUpgradeMaterials(LevelIndex, color);
}

}  // namespace game
