#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class Canvas;
class Image;
class Text;
class UiRect;
}  // namespace engine

namespace game {

class RunnerController;
struct BranchGuideData;

// Shows one branch of the guide over whatever screen is open: a friend's tip, or a hand that points at a button. A
// forced branch shades everything else and takes all other touches. It lives on the overlay canvas as long as the app.
class GuideUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;

  // It comes soon, and takes all taps already. The shade is there, too, or else the screen would flash up.
  void Announce(int branch, bool isBright);
  void PlayBranch(int branch);  // after its delay, and once its button is there
  void ClickClose();            // hides it, and forgets one that waits; nothing is reported

 private:
  void DelayPlayBranch() { PlayBranch(DelayBranch); }
  void Shade(bool on);  // alone, without tip or hand
  void Show(const BranchGuideData& row, engine::SceneObject* target);
  void ShowLine(int dialogId);
  void Lift(engine::SceneObject& target, const BranchGuideData& row);
  void Listen(bool on);
  void FollowTarget();
  void ClickBranch(engine::SceneObject& clicked);
  void ClickNextDialog();
  void Report();

  engine::Ref<engine::SceneObject> go;      // all that is shown
  engine::Ref<engine::SceneObject> bgMask;  // the shade
  engine::Ref<engine::Button> m_FullBtn;    // during a tip, over everything
  engine::Ref<engine::SceneObject> m_Hand;  // its node is the finger's tip; at no turn it points up
  engine::Ref<engine::UiRect> m_mask;       // the rim around what is lifted out of the shade
  engine::Ref<engine::UiRect> m_DialogObj;
  engine::Ref<engine::Image> SpeakCharacterIcon;
  engine::Ref<engine::Text> SpeakCharacterName, CurDialogTxt;

  const BranchGuideData* mBranch = nullptr;  // on the screen, and not reported yet
  int DelayBranch = 0;
  bool DelayFind = false;  // it has waited once
  int nextDialog = 0;
  float time = 0;        // seconds until a tip takes taps
  float fingerTime = 0;  // seconds until the hand shows
  float untouchableTime_ = 0;
  engine::Ref<engine::SceneObject> target_;
  engine::Ref<engine::Canvas> lift_;  // added to the target
  engine::Ref<RunnerController> pausedRun_;
};

// Three arrows that blink one after the other. Unused in this edition.
class GuideArrow : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;

 private:
  engine::Ref<engine::SceneObject> arrow1, arrow2, arrow3;
  int Time = 10;  // frames for which each is hidden, and then shown
  int count = 0;
};

// On the counter that the guide's first raccoon brings up; its clip hides it. Unused in this edition.
class GuideFirstRaccoonHit : public engine::Component {
 public:
  void HideHits();
};

}  // namespace game
