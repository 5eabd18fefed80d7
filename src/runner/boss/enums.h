#pragma once
// The vocabulary of boss fights.
#include "engine/content/enum_names.h"

namespace game {

// What the player does in a window of the final sequence: tap, swipe to and fro, or only watch.
ENUM(BossQTEType, hit = 1, slide, circle)

// A boss's voice lines and sounds.
ENUM(SoundType, Talk_Intro, Talk_AttackKunaiFirstTime, Talk_AttackSwordFirstTime, Talk_HealthLowerRemindFirstTime,
     Talk_QTEStartSound, Talk_QTEFailedSound, Talk_QTESuccessSound, QTESliceSoundType1, QTESliceSoundType2,
     QTESliceSoundType3, QTESliceSoundType4, Talk_QTEEndSound, KunaiHit)

// What the ship's animation can be told to play.
ENUM(BossFightAnimationAction, None, FightIntro, FightOutro, Running, Shooting, SpecialShooting, QTEIntroTransition,
     QTEFail, QTEHit, QTEPartTransition, CageOpen, Crash, QTETransformation, BuilderWelcome, BuilderWelcomeNoCage,
     BuilderFar, BuilderCloseIntro, BuilderCloseLoop, BuilderCloseOutro, CagelessWin, CrashSpecial, HUBBossIntro,
     HubEnd, IntroStoryRunnerWelcome, IntroStoryTutorialSpawn, TimeOver, Crazy, Hit, FlyingLeft, FlyingRight, QTEStart,
     QTE, QTEEnd, DirtyDrop, QTEFailed, SpecialAttackHit, DefaultEnd)

// The part of the ship that is attacked, from full health downwards.
ENUM(BossFightAnimationStage, Engine1, Engine2, Boss, Cage)
ENUM(BossBuilderLoopAnimation, CloseLoop1, CloseLoop2, CloseAction1)
ENUM(AnimationCallbackTarget, Ship, CagedCharacter, MainCharacter)

// The kind of thing that a boss throws; it chooses his clip and the hero's parry.
ENUM(WeaponType, None, Type1, Type2, Type3, Type4, Type5, Type6, Type7, Type8, Type9)

// The numbers are those that the run's input reports.
ENUM(SwipeDirection, Up = 1, Down, Left, Right)

}  // namespace game
