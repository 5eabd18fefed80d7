#pragma once
// The vocabulary of a run: its kind, its worlds, the pieces of its track.
#include "engine/content/enum_names.h"

namespace game {

ENUM(RunnerType, None, Level, Endless)

// The worlds as bits. AllWorlds is a mark of its own, not their union.
ENUM(Worlds, None, World1 = 1, World2 = 2, World3 = 4, World4 = 8, World5 = 16, JetbikeWorld = 32, SideWorld1 = 64,
     FeverWorld = 128, SideWorld2 = 256, BossWorld1 = 512, AllWorlds = 1073741824)

// What a level block is for. None: no particular one.
ENUM(LevelBlockTypes, Basic, RunStart, Special, Boss = 4, Portal, Test, Checkpoint, PortalTransition, None, GadgetIntro,
     BossCrazy, Fever, BossStart, BossNormal, BossQTE, PortalSideWorld)
ENUM(LevelBlockSubTypes, Normal, Start, Intro, Outro, Portal)

// How a list of level blocks gives the next one.
ENUM(SelectionGroupMode,
     Sequential,                                            // in order, round and round
     Probability,                                           // by weight
     Random,                                                // all alike
     Permutation,                                           // shuffled at each reset
     DovrelsShuffle,                                        // shuffled by weight for each round
     Repeat,                                                // the same again
     LevelOrder, StageOrder, LevelNoRepeat, StageNoRepeat)  // as Sequential; as Permutation

// Where the choice of stages and level blocks stands.
ENUM(StreamingState, RunStart, RunNormal, RacePortalTransition, BossRunStart, BossNormal, BossPortal, GadgetStart,
     GadgetNormal, GadgetSpecial, GadgetPortal, GadgetIntro, FeverStart, FeverNormal, FeverSpecial, FeverPortal,
     FeverIntro, RunFinishState, BossCrazy, SidePort, BossQTE)

// Points of the track at which the hero's motion changes.
ENUM(DynamicTriggerTypes, StartTransitionUp, StartTransitionDown, IncomingTransitionDown, StartFadingSpecialHorizon)

// Where a portal leads, and so how its teleport ends.
ENUM(PortalConfigType, Default, Boss, SideWorld, BossCrazy, IncreaseDefault)

ENUM(PlaceableTypes, None, Environment, Pickup, Obstacle)
ENUM(RaccoonsConfigType, Default, Halloween)

}  // namespace game
