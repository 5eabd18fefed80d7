#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class LayoutElement;
class Text;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class FCGameStateManager;
class GameActionButton;
struct GoalState;

// The card of one bar on the special event's board: its open task, or the time until a finished one is replaced.
class SpecialEventTaskItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states, int taskbarId, int place);  // later places slide in later
  void RefreshPageCallback(int taskbarId);                          // some bar has changed, perhaps not this one

 private:
  const GoalState* Bar() const;  // null when it has gone
  void RefreshData();
  void RefreshPage(const GoalState& bar);
  void SetRefreshBtnInfo();
  void SetCountdown(bool runs);
  void FireAction(float elapsed);

  engine::Ref<engine::SceneObject> TaskObj, TaskNotObj, TimeObj, RewardItemParent;
  engine::Ref<engine::Text> TitleText, TaskDescText, TimeText, TaskNotTimeText, RefreshText;
  engine::Ref<engine::Image> TaskIcon;
  engine::Ref<engine::Image> RefreshFreeIcon;  // of the currency
  engine::Ref<engine::Image> RefreshIcon;      // of a video
  engine::Ref<GameActionButton> GoBtn, RefreshBtn, TaskNotRefreshBtn;
  std::vector<engine::Ref<engine::Text>> RewardTarge;
  engine::Ref<engine::LayoutElement> layoutElement;
  engine::Ref<sequencing::PloverSequence> Plover_Seq;

  int taskbarId_ = 0;
  int taskId_ = 0;  // the shown task
  bool showsFinished_ = false;
};

}  // namespace game
