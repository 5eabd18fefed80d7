#pragma once
// The vocabulary of the whole app: what controls fire, which screens there are, how they open.
#include "engine/content/enum_names.h"

namespace game {

// What a control can ask for. Fired at the top state, handed down until one takes it. None: nothing is bound.
ENUM(GameAction, None, BackButton, Close, Go, Pause, Show, Hide, Builder, EnterBuilder, Shop, Mall, GameLevel,
     GameLevel1, GameWall, BountyBoxes, ManualNews, Cancel, Buy, Left, Right, Character, Skin, Equip, Locked, Orbwall,
     WatchVideo, VideoRewards, VideoGalery, Ok, EventsDialog, OpenEventBanner, CloseEventBanner, Yes, No, Skip, End,
     UiButtonDown, PreviousWorld, NextWorld, Coupons, Recive, Check, Up, SpecialOffer, ZIZShop, ZIZMain, ShowTips,
     UpdateBannerClick, UpdateBannerClose, BonusYes, Debug, Tasking, Rank, Rerur, Reward, Apply, Receive, Grade,
     TutorialComposite, LeftLevel, RightLevel, SelectedItem, GoRecharge, TopCurrencyStrength, GameLevelGameOver,
     GameLevelVectory, GameLevelFailed, UpgradeAttraction, StartUpgradeAnimation, PrivacyPolicyPressed,
     PermissionsPressed, Eula, RewardProb, RewardProbClose, GenderSelected, RateNow, RateLater, DontLike, SaveMe,
     StartCountDown, GameOver, Restart, Home, ExitGame, SpecialEventGameOver, RestorePurchases, RestoreOldGame,
     KeepCurrentGame, OpenUrl, Udid, ToggleSetting, MusicSetting, SoundSetting, QualitySetting, ButtonSetting,
     GameCenter, GooglePlay, Settings, CountrySelect, CountrySelected, PerformanceSelected, SelectAll, DeselectAll,
     Achievements, SuperPower, HeadStart, MultiplierBoost, Info, Box, Open, OpenRaccoonBox, NextItem, Claim, Decline,
     Confirm, GetMoreGadgets, GadgetScreen, LotteryOnce, LotteryFive, Trophy, JumpDaily, JumpGrow, TrophyBom, Bag,
     Return, EquipTab, MaterialTab, CompositeTab, Restar, LevelEndNext, VideoDouble, LeaveLevel, OnReciveWorldReward,
     OnLimitWorldReward, LevelUp, Advance, tg_Vorod, tg_Weapon, tg_Fashion, SwitchModel, VideoGet, JumpToReason,
     Strengthen, StageReward, Fashion_All, Fashion_Head, Fashion_Clothes, Fashion_Trousers, Fashion_Shoes, Fashion_Fun,
     Fashion_Back, Fashion_TurnFun, Fashion_Weapon, Fashion_Treasure, Fashion_NickTitle, Fashion_Cart, Fashion_Select,
     Fashion_CartBuy, Fashion_CloseShopCart, Fashion_QuickBuy, Suit_Select, Skin_Select, Skin_Wear, Skin_Selected,
     Skin_CantUnlock, PlayerInfo, PlayerSettingTab, PlayerInfoTab, PlayerGift, PlayerDeleteData, PlayerNameChange,
     PlayerNameCopy, PlayerNameChangeOk, PlayerNameChangeCancel, PlayerThirdInformation, PlayerAppInformation, TapGlory,
     TapTask, OpenBox, OpenBoxLimit, GuideClose, Trail, NextComic, CloseComic, NextGuide, MainMission, GetMissionReward,
     NextReward, NextThxDialog, NextNxtDialog, SkipThx, SkipNxt, PreChapter, NextChapter, PreMission, NextMission,
     ChapterChangeAnim, SpecialEvent, SpecialEvent_Go, SpecialEvent_Refresh, SpecialEvent_QuickRefresh,
     SpecialEvent_Reward, OppoMoreGame, NewPlayerGiftBuy, RZSpecialOffer, RZFirstSpecialOffer, RZCpsDerivative,
     RZRemoveAd, Fever, Map, Suit, Combine, NewPlayerGift, ScrollDown, ScrollUp, bossQteClick, CancelSaveMe)

// Every screen or mode. Stored and sent by number: new ones go to the end.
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

// Default closes what lies above the target, or everything; Stack opens over the current state.
ENUM(StateMode, Default, Stack)

// The main screens, told to the hero shown in menus so that he can pose.
ENUM(ShowUIType, main, jjc, ninja, gameover, level, enterlevel, gradeTutoria, runner, runnerEnd, saveMe, mount, builder,
     box, fashion, specialevent, skin, mainMission, enterComic, specialeventend)

// Backgrounds that the hero shown in menus stands before.
ENUM(CharacterUIType, Home = 1, GameOver, Rerur, ZIZMain)

// The stores a build can be made for.
ENUM(StoreGroup, None, AppStore, GooglePlay, WindowsStore, Flexion, China, Amazon, Bemobi, Samsung, Gameloft)

// Toasts, by the template they are made of.
ENUM(ShowMsgType, DefaultMsg = 1, ShowMsg, PlayAttrMsg)
ENUM(ShowTipsType, ShowItemTips = 1)

// What flies to the balances.
ENUM(CoinType, coin, jade, both)

// Kinds of news that a button's red dot can stand for; the dots of the tree service.
ENUM(RedPointUIType, VorodGrade, VorodGradeTutorial, Rerur, Weapon, Fashion, Task, Head, Shop, Rank, Endless, Level,
     Achievement, PreLevel, NextLevel, Mount)
ENUM(RedPointObjType, Normal, New, Word)
ENUM(RedPointType, NoDefault, BagRedPoint, EquipBagRedPoint)

// What a mission counts. Stored by number.
ENUM(MissionRecordType, OpenBox_Total = 8, GameLevelAcross_SingleMax = 10, VorodUpgrade_SingleMax = 15,
     WeaponUpgrade_Total = 18, Raccoon_Total = 31)

}  // namespace game
