#pragma once
#include "engine/objects/component.h"

namespace engine {
class Text;
}

namespace game {

class ImageTextController;

// The score with its multiplier beside it, in the run's display and in the builder. Each is written only when it
// changes.
class ScorePanelController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetHighScoreData(int64_t score);
  void SetMultiplier(int64_t multiplier);
  void SetData(int64_t multiplier, int64_t score);

 private:
  engine::Ref<engine::Text> RunnerScoreImageTextController;
  engine::Ref<ImageTextController> RunnerMultiplierImageTextController;
  int64_t PreviousScore = 0, PreviousMultiplier = 0;  // as shown
};

}  // namespace game
