#pragma once
// The vocabulary of what stands on the track.
#include "engine/content/enum_names.h"

namespace game {

// How a placed object is cleared away.
ENUM(ClearType, Hit, Shockwave, SuperjumpSmash, SaveMe, SuperpowerBlast, SuperpowerHit, SnowballHit, Shield,
     RaccoonPushback, LaneClearBlast, MadScientistProjectile, TeamworkFriendHit, RaccoonSmash, TeamworkFriendBlast,
     JetbikeBlast, FireBall, Superjump)

// What an obstacle is for the hero's motion.
ENUM(CollidableTypes, Indestructible, Climb, NonClimb, Slide, Ramp, Tunnel, Barrier, Portal, Trigger, Rooftop, Raccoon,
     AudioTrigger, Moving, Ropes, Projectile, None)

// Bits: entered by the hero, solid for him, or both.
ENUM(ObstacleCollisionConfig, None, Trigger, Collision, TriggerAndCollision)

// What a pickup gives.
ENUM(BoostType, Coin = 1, Shield, Magnet, DoubleCoins, ScoreMultiplier, Power, CoinBox, SuperJump, BountyBox, Token,
     Kunai, Sword, FireBall, Sedative, LevelEnd, HandSword, KunaiSpecial, Aerobat, CheckPoint)

// Attacks that a hero can learn.
ENUM(AbilityName, Kuani, Sword, FireBall, HandSword, KunaiSpecial)

ENUM(GadgetType, None, JetBike, AirShip)

ENUM(RaccoonType, Basic, Big, Runner, Flyer, TeamworkBig, MadScientist, Special, Fever)
ENUM(RaccoonLevel, Level1, Level2)

}  // namespace game
