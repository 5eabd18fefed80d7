#pragma once
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace engine {
class Material;
}  // namespace engine

namespace game {

class BaseGameState;
class GameActionButton;
enum class GameAction : int;

// The tab bar of the ninja screen, the mounts and the mall (@widgets/gear/tab_bar). A feature that isn't open yet is
// grey and wears a lock.
class BottomPanel : public engine::Component {
 public:
  enum Page { kTasks, kNinja, kWorld, kMounts, kMall, kPageCount };

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnSelectedPage(int page);  // nothing for one that isn't there

  // For the states that show the bar: goes where a tab's action leads, if that is open. False for any other action.
  static bool Follow(BaseGameState& from, GameAction action);

 private:
  void OpenFun();

  std::array<engine::Ref<GameActionButton>, kPageCount> BtnList;
  engine::Ref<engine::Material> GrayMat;
  // One for each tab.
  std::vector<engine::Ref<engine::SceneObject>> mList;      // its look when it is selected
  std::vector<engine::Ref<engine::SceneObject>> mlineList;  // and when it isn't
  std::vector<engine::Ref<engine::SceneObject>> mEffectList;
  // The tabs up to the selected one are counted from the first's place, those after it from the last's. So what the row
  // has to spare is beside the selected one.
  float start = 0, end = 0, width = 0;
  std::array<bool, kPageCount> hasNews_{};  // a dot jumps only when it appears
};

}  // namespace game
