#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Camera;
class Text;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class AttractionController;
class ImageTextController;

// The score with its multiplier beside it, in the run's display and in the builder. Each is written only when it
// changes.
class ScorePanelController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetHighScoreData(int64_t score);
  void SetMultiplier(int64_t multiplier);
  void SetData(int64_t multiplier, int64_t score);

  // --- the effect of an upgrade in the attraction builder ---
  void Init(float dirtContrastFinal);
  // The attraction is cleaned, and the effect flies from `origin`, a point in the builder's scene, to the panel.
  void AnimateShow(AttractionController& attraction, int levelIndex, engine::Vec4 origin,
                   const engine::Camera& uiCamera, const engine::Camera& worldCamera);
  void AnimateHide();
  void SetCleanProgress(float progress);  // from 0, as dirty as before, to 1
  void SetShineColor(engine::Color color);

  engine::Color ShineColor = engine::kClear;  // the sequence keeps its values in these two
  float CleanProgress = 1;

 private:
  engine::Ref<engine::Text> RunnerScoreImageTextController;
  engine::Ref<ImageTextController> RunnerMultiplierImageTextController;
  int64_t PreviousScore = 0, PreviousMultiplier = 0;  // as shown

  engine::Ref<sequencing::PloverSequence> MultiplierSequence;
  engine::Ref<engine::Camera> UiCamera, WorldCamera;  // draw nothing; they give the sequence the two views
  engine::Ref<AttractionController> Attraction;
  int LevelIndex = 0;
  float DirtAlphaStart = 0, DirtContrastStart = 0, DirtContrastFinal = 0;
  engine::Vec4 tangentStart_{0}, tangentEnd_{0};  // as authored, for an origin on the left
};

}  // namespace game
