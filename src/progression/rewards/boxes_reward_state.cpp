#include "progression/rewards/boxes_reward_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "progression/rewards/box_scenes.h"
#include "publisher/rz_ad_mgr.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(BoxesRewardUIController).MustBind();
STATE_DATA(BoxesReward, OpenBoxData);

BoxesRewardController& BoxesRewardState::Scene() const { return static_cast<BoxesRewardController&>(*sceneController); }

// Without the usual entry, which might put an interstitial between the player and his box.
void BoxesRewardState::OnEnter(BaseGameState*, const Value& data) {
  Main& root = Main::Instance();
  RZADMgr::Instance().HideBanner();
  root.uiManager->SetMainCamera(Scene().StateCamera.Get(), Scene().StateCameraDepth());
  if (std::exchange(isOpen_, true)) return;  // a popup over it has closed
  const auto* box = data.As<OpenBoxData>();
  isFirstBox_ = box && box->BoxOperate == OpenBoxData::kFirstBox;
  if (!box || box->Rewards.empty()) return Leave();
  Screen().Init(box->Rewards);
  Scene().InitBox(box->BoxType, {&Screen(), &BoxesRewardUIController::PlaySeqReward});
}

void BoxesRewardState::OnAction(GameAction action, const Value& data) {
  if (Screen().IsFinishPlaying()) return;
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return Leave();
    case GameAction::NextItem:
      if (Screen().CheckIsRewardFinish()) return Leave();
      Scene().PlayNextReward();
      return Screen().PlayNextReward();
    default:
      BaseGameState::OnAction(action, data);
  }
}

void BoxesRewardState::Leave() {
  if (!isFirstBox_) return void(ChangeState(nullptr));
  Main::Instance().ShowUIType(ShowUIType::main);  // after his first box the guide goes on in the hub
  ChangeState(GameStates::Home);
}

// --- the screen ---

void BoxesRewardUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("NextButton", NextButton)("CloseButton", CloseButton)("SeqReward", SeqReward)("RewarIcon", RewarIcon);
  f("RewarAmount", RewarAmount)("RewardTrans", RewardTrans)("RewarIconEffect", RewarIconEffect);
  f("BoxShakeClip", BoxShakeClip)("BoxRewardSeqClip", BoxRewardSeqClip);
}

void BoxesRewardUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  NextButton->RegisterClick(*gameStateManager, GameAction::NextItem);
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  SeqReward->e_OnEndDelegate.Add(this, &BoxesRewardUIController::PopFinishAnimationReward);
  RewardTrans->SetActive(false);
  SetPlaying(true);
}

void BoxesRewardUIController::Init(RZRewardBoxsConfig::Rewards rewards) {
  rewardList = std::move(rewards);
  BoxShakeClip.Play();
}

void BoxesRewardUIController::PlayNextReward() {
  if (CheckIsRewardFinish()) return;
  ++CurRewardIndex;
  PlaySeqReward();
}

void BoxesRewardUIController::AutoExit() { Invoke(&BoxesRewardUIController::Exit, 2); }

void BoxesRewardUIController::Exit() {
  BaseGameState& state = gameStateManager->StateOf(GameStates::BoxesReward);
  if (gameStateManager->CurrentState == &state) state.ChangeState(nullptr);
}

void BoxesRewardUIController::PlaySeqReward() {
  constexpr float kSkinScale = 1.3f;  // a whole figure needs more room than a coin
  const RZBoxsRewardItem& reward = rewardList.at(CurRewardIndex);
  const ItemType type = RZItemMgr::GetCurrencyByRewardType(reward.Type);
  const bool isSkin = type == ItemType::Clothes;
  RewarIcon->SetSprite(isSkin ? RZItemMgr::GetItemIconBoxesReward(reward.ItemId())
                              : RZItemMgr::GetItemIconLargeById(int(type)));
  RewarIcon->Node().SetLocalScale(engine::Vec3(isSkin ? kSkinScale : 1));
  RewarAmount->SetText(engine::Format("+{0}", reward.Amount));
  RewardTrans->SetLocalScale(engine::Vec3(0));
  RewardTrans->SetActive(true);
  using enum sequencing::PloverSequencePlayFlags;
  SeqReward->Play(true, false, kPlayIfDisabled | kPersistOnDisable);  // under a chest it waits until he is back
  BoxRewardSeqClip.Play();
  SetPlaying(true);
}

void BoxesRewardUIController::PopFinishAnimationReward(sequencing::PloverSequence&) { SetPlaying(false); }

void BoxesRewardUIController::SetPlaying(bool playing) {
  m_IsFinishPlaying = playing;
  for (auto* node : {RewarIconEffect.Get(), &NextButton->Node(), &CloseButton->Node()}) node->SetActive(!playing);
}

}  // namespace game
