#pragma once
// Every screen and mode. app/game_states.cpp says which class each is. Where only the name is needed, declare it:
// enum class GameStates : int;
#include "engine/content/enum_names.h"

namespace game {

// Stored and sent by number: new ones go to the end.
ENUM(GameStates, Home, Runner, NewsProxy, UpdateBanner, Shop, NoConnection, Interstitial, Orbwall, Video, Reward,
     AgeGate, GenderGate, GDPR, BuilderState, SaveMe, GameOver, CharacterSelection, Settings, BenchmarkRunnerState,
     LegalTerms, CountryOverride, GiveUp, Exit, BountyBoxes, GDPR2, RateApp, Events, PrivacyPolicy, ChildSafe, Restore,
     RestoreConfirm, NotEnoughCurrency, VideoGallery, ProbabilityInfo, BoxesReward, RescueInfo, RewardPopup,
     NotEnoughGems, Loading, Banner, AutoNewsProxy, EventsInfo, EnterCoupon, BemobiRewardState, WhatsNew,
     UnlockSpecialEvents, NewSpecialEvents, SpecialOfferState, Gadget, GetMoreGadgets, GameLevel, GameLevelPause,
     ZIZShop, ZIZMain, ZIZDailyMisson, ZIZGrowthMission, Bag, GameLevelEnter, GameLevelEnd, RZInterstitial,
     RZSpecialOfferState, RZFirstSpecialOfferState, RZGemsSpecialOfferState, RZSaveMeFirstSpecialOfferState,
     RZCpsDerivativeState, RZRemoveADState, ZIZRankChange, Rerur, ZIZPause, AlertDialog, AlertNoDiamonds,
     AlertCommonReward, AlertSelectReward, AlertItemConversion, PlayerInfo, ZIZShopDes, ZIZShopPRTips, ZIZShopLottery,
     ZIZShopLotteryRewards, ZIZMainRank, ZIZMainApply, ZIZMainSeasonReward, Mission, RZLoading, VorodGrade, AlertPrize,
     VorodGradeTutorial, VorodWeaponPreview, GuideView, AlertChangeName, AlertOpenFun, Mall, SignIn, RZNetTip,
     WeaponTrailUI, Mount, NewPlayerGiftUI, RZBuilderUIState, FashionState, SkinState, NotMoneyTipUIState,
     MainMissionState, MainMissionPauseState, MainMissionSaveMeState, EnterComicState, Alert, Treasure, DeleteData,
     SpecialEventState, SpecialEventRunnerEndUIState, SpecialEventRunnerSavemeUIState, SpecialEventPasueUIState,
     StoryDialogState, RZShopState, RZRewardDialog)

}  // namespace game
