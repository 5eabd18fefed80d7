#include "popups/reward_popup_state.h"

#include <cmath>
#include <utility>

#include "audio/game_audio_event_manager.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "popups/not_enough_currency_state.h"
#include "progression/rewards/rewards_manager.h"
#include "progression/tutorial/screen_tutorials.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shell/text/image_text_controller.h"

namespace game {

CLASS(RewardPopupUIController).MustBind();
STATE_DATA(RewardPopup, RewardPopupData);
BIND_MEMBERS(RewardPopupUIController)
    .Call<&RewardPopupUIController::PlayCountToNumber>("PlayCountToNumber")
    .Call<&RewardPopupUIController::PlayCurrencySequence>("PlayCurrencySequence")
    .Call<&RewardPopupUIController::OnCurrencySequenceEnd>("OnCurrencySequenceEnd");

void RewardPopupState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  data_ = data.Share<RewardPopupData>();
  if (data_) return Screen().Init(data_->Reward);
  engine::LogError("The reward popup needs its reward");
  GoBack();
}

void RewardPopupState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::BackButton || action == GameAction::Close) return Close();
  if (action == GameAction::Skip) return Screen().SpeedUpSequence();
  BaseGameState::OnAction(action, data);
}

void RewardPopupState::Close() {
  const auto shown = data_;
  if (shown->NextState) return void(gameStateManager->CloseAndChangeState(shown->NextState.Get(), shown->Data));
  const auto* shortage = shown->Data.As<NotEnoughCurrencyStateData>();
  if (!shortage || shortage->Scenario != NotEnoughCurrencyStateScenario::CoinsForBuilderAttractionUpgrade)
    return GoBack();
  if (shortage->ConversionAction) shortage->ConversionAction();
  ChangeState(GameStates::BuilderState);
}

// --- the screen ---

void RewardPopupUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("AmountText", AmountText)("HeadstartText", HeadstartText)("MultiplierText", MultiplierText);
  f("RewardImage", RewardImage)("JetBikeImage", JetBikeImage)("ContinueButton", ContinueButton);
  f("CoinsText", CoinsText)("GemsText", GemsText)("TokensText", TokensText)("CoinSequence", CoinSequence);
  f("GemSequence", GemSequence)("TokenSequence", TokenSequence)("HeadstartSequence", HeadstartSequence);
  f("MultiplierSequence", MultiplierSequence)("RaccoonBoxSequence", RaccoonBoxSequence);
  f("JetBikeSequence", JetBikeSequence)("IncreaseCurve", IncreaseCurve);
  f("BoostsIntroductionController", BoostsIntroduction);
}

void RewardPopupUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ContinueButton->RegisterClick(*gameStateManager, GameAction::Skip);
  InitCurrencyTexts(0, 0, 0, 0, 0);
}

void RewardPopupUIController::Init(const RewardItem& reward) {
  reward_ = reward;
  soundPlayed_ = false;
  AmountText->SetText(engine::Format("+{0}", reward.Amount));
  engine::Sprite* picture = Main::Instance().rewardsManager->GetSpriteForRewardType(reward.Type);
  RewardImage->SetSprite(picture);
  RewardImage->Node().SetActive(picture != nullptr);
  JetBikeImage->SetActive(reward.Type == RewardType::JetBike);
  BoostsIntroduction->TryIntroduceBoost(reward.Type);
}

void RewardPopupUIController::InitCurrencyTexts(int coins, int gems, int tokens, int headstarts, int multipliers) {
  CoinsText->SetValue(coins);
  GemsText->SetValue(gems);
  TokensText->SetValue(tokens);
  HeadstartText->SetText(std::to_string(headstarts));
  MultiplierText->SetText(std::to_string(multipliers));
}

sequencing::PloverSequence* RewardPopupUIController::GetSequence(RewardType type) const {
  switch (type) {
    case RewardType::Coins:
      return CoinSequence.Get();
    case RewardType::Gems:
      return GemSequence.Get();
    case RewardType::Tokens:
      return TokenSequence.Get();
    case RewardType::MultiplierBoost:
      return MultiplierSequence.Get();
    case RewardType::HeadStartBoost:
      return HeadstartSequence.Get();
    case RewardType::RaccoonBox:
      return RaccoonBoxSequence.Get();
    case RewardType::JetBike:
      return JetBikeSequence.Get();
    default:
      return nullptr;
  }
}

engine::Text* RewardPopupUIController::GetText(RewardType type) const {
  if (type == RewardType::MultiplierBoost) return MultiplierText.Get();
  return type == RewardType::HeadStartBoost ? HeadstartText.Get() : nullptr;
}

ImageTextController* RewardPopupUIController::GetImageText(RewardType type) const {
  if (type == RewardType::Coins) return CoinsText.Get();
  if (type == RewardType::Gems) return GemsText.Get();
  return type == RewardType::Tokens ? TokensText.Get() : nullptr;
}

void RewardPopupUIController::PlayCurrencySequence() {
  constexpr double kEndDelay = 0.8;  // seconds
  sequencing::PloverSequence* sequence = GetSequence(reward_.Type);
  if (!sequence) return;
  sequence->e_OnEndDelegate.Add(this, [this](sequencing::PloverSequence& ended) {
    if (ended.Running()) OnCurrencySequenceEnd();  // else it ends because the screen does, perhaps with the game
  });
  sequence->Play(true, false);
  for (const auto& own : OnLoadSequences) own->Play("End", false, {}, kEndDelay);
}

void RewardPopupUIController::SpeedUpSequence() {
  if (auto* sequence = GetSequence(reward_.Type)) sequence->SetTimeScale(2);
}

// Straight to the state: as an action of its own it could meet another one in this frame and be refused.
void RewardPopupUIController::OnCurrencySequenceEnd() {
  gameStateManager->StateOf(GameStates::RewardPopup).OnAction(GameAction::Close, {});
}

void RewardPopupUIController::PlayCountToNumber(float seconds) {
  if (!std::exchange(soundPlayed_, true)) PlayGainSound();
  StartRoutine(CountUp(seconds));
}

void RewardPopupUIController::PlayGainSound() {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  if (reward_.Type == RewardType::Coins) audio.PlayGainCoins();
  if (reward_.Type == RewardType::Gems) audio.PlayGainGems();
  if (reward_.Type == RewardType::Tokens) audio.PlayGainTokens();
}

engine::Routine RewardPopupUIController::CountUp(float seconds) {
  constexpr float kStep = 0.02f;  // seconds
  const engine::Ref<engine::Text> text = GetText(reward_.Type);
  const engine::Ref<ImageTextController> digits = GetImageText(reward_.Type);
  if (!text && !digits) co_return;
  const int start = text ? std::atoi(text->GetText().c_str()) : digits->GetCurrentValue();
  const auto show = [&](int gained) {
    text ? text->SetText(std::to_string(start + gained)) : digits->SetValue(start + gained);
  };
  for (float time = 0; time < seconds; time += kStep) {
    show(int(std::ceil(float(reward_.Amount) * engine::Clamp01(IncreaseCurve.Evaluate(time / seconds)))));
    co_await engine::Seconds{kStep};
  }
  show(reward_.Amount);
}

}  // namespace game
