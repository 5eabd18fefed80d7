#pragma once
#include <array>
#include <memory>
#include <string_view>

#include "runner/character/character_animation_events.h"
#include "runner/character/enums.h"

namespace game {

class AnimationStateMachine;
class CharacterAddOnsController;
class RunnerGadgetsController;

// A name's place in a list of names, found by the compiler: a misspelt name doesn't compile.
template <const auto& kNames>
struct PlaceIn {
  consteval PlaceIn(const char* name) {
    while (kNames.at(place) != name) ++place;
  }
  size_t place = 0;
};

// The one way by which the game animates a hero: each operation writes parameters of his state machine
// (content/machines/hero.json), and takes effect at its next step. Of two actions before a step only the last counts.
// His add-ons and the gadget that he rides are told his actions too. His CharacterInstance owns it.
class MainCharacterAnimationController : public engine::Object {
 public:
  using Action = CharacterAction;
  static constexpr int DefaultIdleAnimation = 2;
  static constexpr auto kParameters = std::to_array<std::string_view>({
      // clang-format off
      "Action", "HitAction", "InAir", "InSnowball", "OnRope", "BuildAction", "SelectionAction", "SelectionCurrent",
      "Wobble", "CharacterIndex", "BaseLayerAttributes", "LongIntro", "IntroAnimationIndex", "Checkpoint",
      "GameOverRecord", "PlayIdleActions", "CustomizationIndex", "TutorialAction", "LookBackIndex", "LookBackSupported",
      "IntroAnimationTime", "PlaySelectionAction", "Fight", "FightAction", "InSuperpower", "InKunaiAbility",
      "InKunaiSpecialAbility", "InSwordAbility", "InFireBallAbility", "RandomTeleportInAnimation", "InSaveMe", "InStun",
      "InTransition", "VideoReward", "IdleAnimationPicker", "JumpType", "OutfitFull", "OutfitIdle", "SkinPartType",
      "Kiting", "CrashIndex", "LaneIndex", "SpecialEvent", "BossPresent", "GenericChance", "IsSpecialEventEnding",
      "InFever", "InSprint", "RunNormalType", "QTEStartAction", "QTEATK", "QTEEnd", "QTEFail", "Defend",
      "DefendSuccess", "FeverAttackType", "SideRun", "SideRunStatus", "BuilderAction", "AnimationTime_0",
      "AnimationTime_1", "AnimationIndex_0", "AnimationIndex_1"
      // clang-format on
  });

  MainCharacterAnimationController();
  ~MainCharacterAnimationController() override;
  void Init(AnimationStateMachine& machine, CharacterAnimationEvents& events, game::CharacterType type);
  void Reset();
  void OnUpdate(float deltaTime);
  void EndRun();
  void SetASMSpeed(float speed);                                 // of all his clips; 1 is normal
  static int GetRightCharacterIndex(game::CharacterType type) {  // -1 for what is no hero
    return type > game::CharacterType::None && type < game::CharacterType::Invalid ? int(type) - 1 : -1;
  }

  // --- actions ---
  void SetAnimationAction(Action action);
  void SetAnimationHitAction(HitAction action);  // after the action Hit
  void SetFightAction(FightAction action);
  void SetFightActionWithoutFight(FightAction action) { Set("FightAction", action); }
  void SetKiting(bool on);
  void SetTeamworkLookBackAnimation(LookBackSide side) { Play(Action::TeamworkLookBack, "LookBackIndex", side); }
  void QteStart(QTEStart start) { Play(Action::QteStart, "QTEStartAction", start); }
  void QteAttack(int attack) { Play(Action::QteAttack, "QTEATK", attack); }
  void QteEnd(QTEEnd end) { Play(Action::QteEnd, "QTEEnd", end); }
  void QteFail(QTEFail fail) { Play(Action::QteFail, "QTEFail", fail); }
  void QteDefend(int index) { Play(Action::QteDefend, "Defend", index); }
  void QteDefendSuccess(int index) { Play(Action::QteDefendSuccess, "DefendSuccess", index); }
  void OnFeverSprint(FeverAttackType type) { Play(Action::FeverSprint, "FeverAttackType", type); }
  void StartSideRun(int side);  // 1: on the left wall, 2: right
  void EndSideRun() { Set("SideRunStatus", SideRunStatus::Out); }
  void SetBuilderAnimType(int status) { Play(Action::Builder, "BuilderAction", status); }  // a BuilderStatus
  void SelectFashionUp() { SetAnimationAction(Action::SelectFashionUp); }
  void SelectFashionDown() { SetAnimationAction(Action::SelectFashionDown); }
  void IdelRun() { SetAnimationAction(Action::IdelRun); }
  void IdelRunEnd() { SetAnimationAction(Action::IdelRunEnd); }
  void SkateRun() { SetAnimationAction(Action::SkateRun); }
  void TransitionToFever();
  // A name that the machine lacks does nothing.
  void SetCustomTrigger(std::string_view name) { SetCustomTriggerIndex(name, 1); }
  void SetCustomTriggerIndex(std::string_view name, int value);

  // --- what his transitions ask in a run ---
  void SetAnimationInAir(bool on);
  void SetLaneIndex(int lane) { Set("LaneIndex", lane); }
  void SetRunNormalTypeIndex(int type) { Set("RunNormalType", type); }
  void SetJumpType(JumpType type) { Set("JumpType", type); }
  void SetAnimationWobble(bool on) { Set("Wobble", on); }
  void SetAnimationInFever(bool on) { Set("InFever", on); }
  void SetAnimationInSprint(bool on) { Set("InSprint", on); }
  void SetAnimationInSuperpower(bool on) { Set("InSuperpower", on); }
  void SetAnimationInKuaniAbility(bool on) { Set("InKunaiAbility", on); }
  void SetAnimationInKuaniSpecialAbility(bool on) { Set("InKunaiSpecialAbility", on); }
  void SetAnimationInSwordAbility(bool on) { Set("InSwordAbility", on); }
  void SetAnimationInFireBallAbility(bool on) { Set("InFireBallAbility", on); }
  void SetAnimationInSaveMe(bool on) { Set("InSaveMe", on); }
  void SetAnimationInStun(bool on) { Set("InStun", on); }
  void SetAnimationInTransition(bool on) { Set("InTransition", on); }
  void SetAnimationInSnowball(bool on) { Set("InSnowball", on); }
  void SetAnimationInKiting(bool on) { Set("Kiting", on); }
  void SetAnimationOnRope(bool on) { Set("OnRope", on); }
  void SetAnimationCheckpoint() { Set("Checkpoint", true); }
  void SetLookBackSupported(bool on) { Set("LookBackSupported", on); }
  void SetSpecialEvent(bool on) { Set("SpecialEvent", on); }
  void SetIsSpecialEventEnding(bool on) { Set("IsSpecialEventEnding", on); }

  // --- and in menus ---
  void SetCharacterIndex(int index) { Set("CharacterIndex", index); }
  void SetCustomizationIndex(int index) { Set("CustomizationIndex", index); }
  void SetBossPresent(bool on) { Set("BossPresent", on); }
  void SetAnimationBuildAction(BuildAction action) { Set("BuildAction", action); }
  void SetAnimationSelectionAction(SelectionAction action) { Set("SelectionAction", action); }
  void SetAnimationSelectionCurrent(bool on) { Set("SelectionCurrent", on); }
  void SetAnimationPlaySelectionAction(bool on) { Set("PlaySelectionAction", on); }
  void SetAnimationTutorialAction(TutorialAction action) { Set("TutorialAction", action); }
  void SetAnimationLongIntro(bool on) { Set("LongIntro", on); }
  void SetAnimationIntroAnimationIndex(int index) { Set("IntroAnimationIndex", index); }
  void SetAnimationGameOverRecord(bool on) { Set("GameOverRecord", on); }
  void SetAnimationPlayIdleActions(bool on) { Set("PlayIdleActions", on); }
  void SetParameterIdleAnimationPicker(int variant) { Set("IdleAnimationPicker", variant); }
  void SetDefaultIdleAnimationPicker() { SetParameterIdleAnimationPicker(DefaultIdleAnimation); }
  void SetOutfitFull() { Set("OutfitFull", true); }
  void SetOutfitIdleAnimationAction(bool on) { Set("OutfitIdle", on); }
  void SetSkinPartType(SkinPartType part) { Set("SkinPartType", part); }
  void SetVideoAvailable(bool on) { Set("VideoReward", on); }
  void SetAnimationRandomTeleportInAnimation();  // true one time in three
  void SetIntroAnimationTime(float deltaTime);   // the part of his clip that is left after so many seconds

  // --- for the events of clips: they mean the layer that is being stepped; only the first two have these values ---
  void SetAnimationTime(float time);
  void SetAnimationIndex(int index);
  void SetAnimationIndexForLayer(int index, int layer);
  void InverseNormalizedTime();
  void ContinueNormalizedTime();

  game::CharacterType CharacterType = game::CharacterType::None;
  engine::Ref<AnimationStateMachine> animationStateMachine;
  engine::Ref<CharacterAnimationEvents> characterAnimationEvents;
  std::unique_ptr<CharacterAddOnsController> CharacterAddonsController;
  engine::Ref<RunnerGadgetsController> runnerGadgetsController;  // while he is the hero of a run
  bool Enabled = true;                                           // else OnUpdate does nothing

 private:
  using Parameter = PlaceIn<kParameters>;
  template <class T>
  void Set(Parameter parameter, T value) {
    SetInt(parameter, int(value));
  }
  template <class T>
  void Play(Action action, Parameter variant, T value) {
    SetAnimationAction(action);
    Set(variant, value);
  }
  void SetInt(Parameter parameter, int value);
  void SetFloat(Parameter parameter, float value);
  void OnPostStateChangeEvent(int layer, int previousState, int newState);

  std::array<int, kParameters.size()> indices_{};  // in the machine
};

}  // namespace game
