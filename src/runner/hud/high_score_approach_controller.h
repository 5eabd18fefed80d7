#pragma once
#include "engine/objects/component.h"
#include "engine/objects/delegate.h"
#include "runner/character/enums.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class RunnerStateData;

// Tells when a run comes close to the player's best score, with a friend who cheers. The higher the best score, the
// later. Whoever shows it steps it and listens; the gallery does. Unused in this edition.
class HighScoreApproachController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(RunnerStateData& data);
  void OnUpdate();
  void SetVisible(bool visible);
  void ApplyRandomImage(CharacterType activeHero);  // of anyone but him
  void ApplyCharacterImage(size_t index);

  engine::Event<bool> OnVisibilityChanged;
  engine::Event<int64_t> OnRemainingScoreUpdated;  // in each frame while it is visible

 private:
  engine::Ref<RunnerStateData> data_;
  engine::Ref<engine::Image> HighScoreImage;
  std::vector<engine::Ref<engine::Sprite>> HighScoreImages;  // in the order of the heroes
  std::vector<engine::Vec2> HighScoreOffsets;                // a place for each
  double PercentageWhenHighScoreApproachStarts = 0.8;        // the share of the best score
  bool Visible = false;
};

}  // namespace game
