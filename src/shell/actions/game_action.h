#pragma once
// Where only the name is needed, declare it:  enum class GameAction : int;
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

}  // namespace game
