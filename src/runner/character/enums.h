#pragma once
// The vocabulary of the hero: his moves, his crashes, what his animation plays.
#include "engine/content/enum_names.h"

namespace game {

// Bits: a filter allows some of them.
ENUM(MoveActions, None, Left, Right, Up = 4, Down = 8, SpeedChange = 16, Crash = 32, Overdrive = 64)
ENUM(CrashMode, Normal, Small, Fall, Large, Left, Right, FallWater, WallSlam)
ENUM(MotionState, Running, Kiting, Snowballing, Jetbiking)
ENUM(KitingState, None, Ascending, Kiting, Descending)
ENUM(CharacterType, None, Rufo, Selka, Bodo, Pimmi, Oskar, Invalid)

// What his animation can be told to play. The clips' transitions test the numbers.
ENUM(CharacterAction, None, Start, GameOver, Left, Right, Jump, Duck, Hit, Boost, Fall, Portal, GameOverPrepare,
     GameOverForce, Superpower, HomeToRunner, RooftopIn, RooftopOut, SaveMe, TeleportIn, TeleportOut,
     HomeToCharacterScreen, CharacterScreenToHome, SaveMeLarge, SaveMeFall, SelectCharacterToHub, SuperJump, CraneJump,
     SlideIn, LandingAfterQTE, Roulette, RouletteSpin, RouletteCelebrate, LongJumpAnticipation, HighLight, OutfitSwitch,
     HUBWelcomeIntro, GameoverToRunner, StartKiting, EndKiting, OnEventEnd, Restore, IntroStoryToRunner, StartRoping,
     EndRoping, UnlockSkin, IntroStoryIdle, StartSnowball, EndSnowball, RunCheer, TeamworkLookBack, GadgetStart,
     GadgetEnd, KunaiAbility, SwordAbility, FireBallAbility, PortalIntro, SelectFashionUp, SelectFashionDown, IdelRun,
     IdelRunEnd, StartStun, SkateRun, StartFever, FeverSprint, QteStart, QteAttack, QteEnd, QteFail, QteDefend,
     QteDefendSuccess, BossDefaultEnd, SkinEnter, KunaiSpecialAbility, SideRun, Builder)
ENUM(HitAction, None, Crash, Feet, Left, Right, CrashSmall, CrashLarge, CrashLeft, CrashRight, FallDown, WallSlam,
     Front)
ENUM(FightAction, None, Kick, CheckpointImpact, CheckpointCharge, CheckpointChargeLoop, Kick1, Kick2, Kick3, Kick4)
ENUM(JumpType, Normal, Super, Crane)
ENUM(FeverAttackType, None, CutRightToLeft, CutLeftToRight, PoleRightToLeft, PoleLeftToRight, SlashRightToLeft,
     SlashLeftToRight)
ENUM(BuildAction, None, SwipeLeft, SwipeRight, Upgraded)
ENUM(SelectionAction, None, Start, Changed, Selected, StatsUpgraded, Switch)
ENUM(TutorialAction, None, CharacterStart, CharacterEnd, CharacterUpgrade)
ENUM(LookBackSide, Left, Right)
ENUM(QTEStart, Start1 = 1, Start2)
ENUM(QTEATK, Loop, Atk1, Atk2, Atk3, Atk4)
ENUM(QTEEnd, End1 = 1)
ENUM(QTEFail, None, Fail1)
ENUM(SideRunStatus, None, In, Out)
ENUM(BuilderStatus, None, Intro, Building)
// The numbers of the bits in the AttributeMask of his states.
ENUM(CharacterAttribute, Ducking, Jumping, GameOver, ChangingLane, AirbornOutro, Airborn, Sliding, Kiting)

// Bits: a skin consists of some of them.
ENUM(SkinPartType, FaceAddon = 1, UpperBody = 2, LowerBody = 4, HeadAddon = 8, BackAddon = 16, HandsAddon = 32,
     FeetAddon = 64, SpecialItem = 128, COUNT = 256)
ENUM(SkinDataType, Normal, NoSuperpower)

}  // namespace game
