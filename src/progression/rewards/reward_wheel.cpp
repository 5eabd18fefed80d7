#include "progression/rewards/reward_wheel.h"

#include <algorithm>
#include <cmath>

#include "engine/clips/state_player.h"
#include "engine/geometry/random.h"
#include "engine/interface/effects.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "progression/rewards/rewards_manager.h"
#include "sequencing/plover_sequence.h"
#include "sequencing/static_random.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/localizer.h"

namespace game {

CLASS(RewardWheelPiece).MustBind();
CLASS(RewardWheelInputController);
CLASS(RouletteUIController).MustBind();
CLASS(RewardWheelAnimationEvents)
    .MustBind()
    .Call("SpinEnded", &RewardWheelAnimationEvents::SpinEnded)
    .Call("PositionReward", &RewardWheelAnimationEvents::PositionReward);

namespace {

constexpr float kClickDragThreshold = 60;  // pixels
constexpr float kChanceOfNearMiss = 0.2f;
constexpr int kPairLikeGems = 3, kPairLikeTokens = 4;  // the pairs of colours on which gems and tokens are hard to see

// Where the jackpot seems to be when it isn't won.
int DrawDecoy(int selected, int count) {
  if (count < 2) return -1;
  int step = engine::Random::Shared().Range(1, count);
  if (StaticRandom::NextFloat() < kChanceOfNearMiss) step = StaticRandom::NextBool() ? count - 1 : 1;
  return (selected + step) % count;
}

}  // namespace

void RewardWheelPiece::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("JackpotImage", JackpotImage)("IconImage", IconImage)("AmountText", AmountText);
  f("BackgroundGradient", BackgroundGradient);
}

void RewardWheelPiece::SetData(int amount, RewardType type, bool isJackpot) {
  const RewardsManager& pictures = *Main::Instance().rewardsManager;
  engine::Sprite* icon = pictures.GetSpriteForRewardType(type);
  JackpotImage->Node().SetActive(isJackpot);
  IconImage->SetSprite(icon ? icon : pictures.GetSpriteForRewardType(RewardType::Coins));
  AmountText->SetText(std::to_string(amount));
}

void RewardWheelPiece::SetGradientColors(engine::Color top, engine::Color bottom) {
  BackgroundGradient->SetColors(top, bottom);
}

void RewardWheelInputController::OnEndDrag(engine::PointerEvent& event) {
  const engine::Vec2 way = event.position - event.pressPosition;
  if (!Enabled() || std::fabs(way.x) <= std::max(std::fabs(way.y), kClickDragThreshold)) return;
  Main::Instance().gameStateManager->FireAction(way.x > 0 ? GameAction::Left : GameAction::Right);
}

void RouletteUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseButton", CloseButton)("SpinItButton", SpinItButton)("InfoButton", InfoButton)("SpinItText", SpinItText);
  f("PiecesTransforms", PiecesTransforms)("PiecesWrapperTransform", PiecesWrapperTransform);
  f("PiecePrefab", PiecePrefab)("JackpotParticles", JackpotParticles)("Animator", Animator);
  f("SpinWheelSoundSequence", SpinWheelSoundSequence)("DialogUISequence", DialogUISequence)("Input", Input);
  f("colors", colors);
}

void RouletteUIController::OnAwake() {
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  InfoButton->RegisterClick(*gameStateManager, GameAction::Info);
}

void RouletteUIController::Init(const Options& options) {
  if (options.playIntro) DialogUISequence->Play("Show", false);
  SpinItButton->SetInteractable(true);
  SpinItButton->RegisterClick(*gameStateManager, options.offerAd ? GameAction::WatchVideo : GameAction::Left);
  SpinItText->Localize(options.offerAd ? "home.watch_ad" : "watch_video.spin_it");
  Input->SetEnabled(!options.offerAd);
  CloseButton->Node().SetActive(options.offerAd);
  InfoButton->Node().SetActive(options.canShowInfoButton);
}

void RouletteUIController::SetData(int selectedIndex, const std::vector<RouletteRewardItem>& rewards,
                                   bool isJackpotSelected) {
  SelectedIndex = selectedIndex;
  const int count = int(std::min(rewards.size(), PiecesTransforms.size()));
  const int marked = isJackpotSelected ? selectedIndex : DrawDecoy(selectedIndex, count);
  int previous = 0;
  int first = 0;
  for (int i = 0; i < count; ++i) {
    const RouletteRewardItem& reward = rewards[size_t(i)];
    engine::SceneObject& anchor = *PiecesTransforms[size_t(i)];
    ClearCells(anchor);
    auto& piece = AddCell<RewardWheelPiece>(anchor, *PiecePrefab);
    piece.SetData(reward.Amount, reward.Type, i == marked);
    previous = SelectColors(reward.Type, previous, i == count - 1 ? first : previous);  // the last touches the first
    piece.SetGradientColors(colors.at(size_t(2 * previous)), colors.at(size_t(2 * previous + 1)));
    if (i == 0) first = previous;
  }
}

int RouletteUIController::SelectColors(RewardType type, int previous, int first) const {
  const int alike = type == RewardType::Gems ? kPairLikeGems : type == RewardType::Tokens ? kPairLikeTokens : -1;
  std::vector<int> pairs;
  for (int pair = 0; pair < int(colors.size() / 2); ++pair)
    if (pair != previous && pair != first && pair != alike) pairs.push_back(pair);
  return pairs.empty() ? 0 : StaticRandom::NextElement(pairs);
}

void RouletteUIController::SpinWheel(bool rotateRight) {
  SpinWheelSoundSequence->Play("Spin", false);
  DialogUISequence->Play("Hide", false);
  SpinItButton->SetInteractable(false);
  Animator->SetTrigger(rotateRight ? "StartSpinningInverse" : "StartSpinning");
}

void RouletteUIController::PositionReward() {
  PiecesWrapperTransform->SetLocalEuler({0, 0, -360.0f * float(SelectedIndex) / float(PiecesTransforms.size())});
}

void RouletteUIController::SpinEnded() {
  SpinWheelSoundSequence->Play("Reward", false);
  if (OnWheelSpinEnd) OnWheelSpinEnd();
}

void RouletteUIController::PlayJackpot() { JackpotParticles->SetActive(true); }

void RewardWheelAnimationEvents::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Wheel", Wheel);
}

}  // namespace game
