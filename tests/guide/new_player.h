#pragma once
#include <gtest/gtest.h>

#include "data/save/net_mgr.h"
#include "engine/interface/canvas.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state.h"
#include "shell/test_game.h"

namespace game {

// A new player who does what the guide shows, and else the obvious thing. To save time his runs end as soon as he has
// the controls.
class NewPlayer : public testing::Test, public TestGame {
 protected:
  ~NewPlayer() override { EXPECT_EQ(Errors(), ""); }

  static LoginBody& Record() { return *NetMgr::Instance().m_body; }
  static int Finished() { return NetMgr::Instance().m_body ? Record().finishGuideStep : 0; }
  static bool Sees(const char* path) { return Player::Find(path) != nullptr; }
  RunnerController& TheRun() {
    return static_cast<RunnerController&>(*States().StateOf<RunnerState>().sceneController);
  }

  bool PlayUntil(const std::function<bool()>& condition) {
    for (int moves = 0; moves < 3000 && !condition(); ++moves) {
      Move();
      Frames(4);
    }
    return condition();
  }
  bool PlayTo(int step) {
    return PlayUntil([&] { return Finished() >= step; });
  }

  // The button that is lifted out of the shade; null when the hand points at none.
  static engine::SceneObject* Pointed() {
    if (!Sees("Guide/m_Hand")) return nullptr;
    for (auto* canvas : Main::Instance().Node().GetAllBelow<engine::Canvas>(false))
      if (canvas->SortingOrder() == 399) return &canvas->Node();
    return nullptr;
  }

  bool collectsGold = true;  // enough in each run for the first mission

 private:
  void Move() {
    if (Sees("Guide/m_FullBtn")) return player.Tap("Guide/m_FullBtn");
    if (engine::SceneObject* button = Pointed())
      return TryTap(Player::State() == "SkinState" && button->Name() != "BuyBtn" ? "SuitItem1007" : button->Name());
    const std::string state = Player::State();
    if (state == "Runner") return MoveInRun();
    if (state == "Home") return TryTap(WayFromHub());
    if (state == "EnterComicState") return TryTap("ComicBtn");
    if (state == "GameOver") return TryTap("GuideButtonClose");
    if (state == "BoxesReward") return TryTap("NextButton");
    if (state == "StoryDialogState") return TryTap("BtnNext");
    if (Sees("EndDialog")) return TryTap("EndDialog");
    if (state == "BountyBoxes" && Sees("OpenBtn")) return TryTap("OpenBtn");
    if (state != "RZLoading" && !state.empty()) player.Press(engine::Key::Escape);
  }

  // Where the guide has shown him the way, but a kill has taken him back to the hub.
  static const char* WayFromHub() {
    const int step = Finished();
    if (step == 4) return "BtnBox";
    if (step == 6 || step == 10) return "MainMissionButton";
    return step == 12 ? "BtnMap" : step == 18 ? "BtnSkin" : "GoButton";
  }

  void MoveInRun() {
    using engine::Key;
    const std::pair<const char*, Key> hints[] = {
        {"mLeftArrow", Key::Left}, {"mRightArrow", Key::Right}, {"mUpArrow", Key::Up}, {"mDownArrow", Key::Down}};
    for (const auto& [arrow, key] : hints)
      if (Sees(arrow)) return player.Press(key);
    RunnerController& run = TheRun();
    if (!Record().isPassBaseRunnerTutorial || !run.runnerInputController->IsInputEnabled()) return;
    if (!run.characterPathKinematics->CanMove) return;
    if (collectsGold) Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::CollectCoins, 30);
    run.characterPathKinematics->MakeCharacterCrash(false);
  }

  void TryTap(const std::string& name) {
    try {
      player.Tap(name);
    } catch (const std::runtime_error&) {  // not there yet, or covered: he tries again
    }
  }
};

}  // namespace game
