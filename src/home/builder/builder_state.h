#pragma once
#include <optional>

#include "engine/geometry/math.h"
#include "shell/states/base_game_state.h"

namespace game {

class BuilderController;
class CharacterInstance;
class RZBuilderUIController;

// The map, where the player pays for repairs and watches them. A repair is paid and saved before its show begins, with
// the world that it opens. What the player hasn't been told of yet comes after the show, or when he is here again: the
// stories, then the world that is whole and the one that it has opened.
class BuilderState : public BaseGameState {
 public:
  static constexpr const char* targetcharacterID = "RZ_Vorod_Female_010";  // the mender

  using BaseGameState::BaseGameState;

  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override { Leave(); }

  void MoveRightAuto();  // on to the world that has just been opened
  void DebugUnCurrentWorld();

  engine::Ref<BuilderController> builderController;
  engine::Ref<RZBuilderUIController> screen;
  engine::Ref<CharacterInstance> CurSceneCharacterInstance;
  bool IsUpgrading = false;  // a show runs: every action is ignored

 private:
  static bool KeepsScene(const BaseGameState* other);  // the state only lies over the builder for a moment
  void EnterAnew();
  void Leave();
  void LoadMender();
  void ReleaseMender();
  void SetCharacterEffectActive(const std::string& key, bool on);

  void OnScrollUp();
  bool ShowsSelectedWorld() const;
  void PayForUpgrade(int attractionIndex);
  void PlayVideoFor(int attractionIndex);
  void OnVideoWatched(int worldIndex, int attractionIndex);
  void Report(int worldIndex, int attractionIndex, const std::string& paymentType, int amount);  // of the new level
  void StartShow(int attractionIndex);
  void ShowRepaired(int worldIndex, int attractionIndex);
  void OnUpgradeFinish();
  void TellNews();
  bool TellStory();
  bool CheckWorldFinished();
  void EndCelebration();

  int celebratedWorld_ = -1;
  std::optional<engine::Vec2> StartPosition;  // of the finger, while it is down
};

}  // namespace game
