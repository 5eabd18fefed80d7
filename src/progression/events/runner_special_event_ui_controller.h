#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace engine {
class AudioClip;
class AudioSource;
class Image;
class Slider;
class Text;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class GameActionButton;
class RunnerController;

// Shows over a run of the special event what its next star asks for, and notices when the last one is won. The run's
// display makes one for each such run.
class RunnerSpecialEventUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;

  void Init(RunnerController& run);
  void CheckTaskState();  // there is progress
  void SetShow(bool show);
  void ShowPauseButton(bool show);
  void RunGameOver() { endsRun_ = true; }  // the hero has celebrated

 private:
  void ShowTarget();
  void Finish();
  void BringToAStop();

  engine::Ref<GameActionButton> CloseButton;
  engine::Ref<engine::SceneObject> TaskFinish, TaskUpgride, Effect_UI_Finish01;
  engine::Ref<engine::Image> TaskIcon, TaskingIcon;
  engine::Ref<engine::Text> TaskDesc, AmountText, TaskUpgrideDesc;
  std::vector<engine::Ref<engine::SceneObject>> RewardIcons;  // one for each star
  engine::Ref<engine::Slider> FillAmount;
  engine::Ref<sequencing::PloverSequence> m_SeqMove;  // of the banner for a new star
  engine::Ref<engine::AudioClip> FinishAuClip;
  engine::Ref<engine::AudioSource> AuSource;

  engine::Ref<RunnerController> run_;
  int shownTarget_ = -1, shownMissing_ = -1;  // so that texts are written only when they change
  bool IsFinish = false;                      // all stars are won
  bool IsFinishCallback = false;              // and the run was told
  float brakingSeconds_ = 0;
  bool endsRun_ = false;  // after this frame's step: the hero's clip asks for it in the middle of one
};

}  // namespace game
