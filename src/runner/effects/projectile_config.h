#pragma once
#include "engine/content/resources.h"
#include "engine/geometry/curve.h"
#include "engine/objects/component.h"
#include "runner/track/enums.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class ParticleSystemEffect;

// A wave as one sees it: it rolls down the road, and a burst flies off the hero when it starts.
class BlastProjectile : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnDestroy() override;  // takes the burst along, which hangs on the hero by then
  void Enable(bool on);
  void TryPlayEffects(engine::SceneObject& parent);
  void TryPlaySequenceBookmark(const char* bookmark);

  engine::Ref<ParticleSystemEffect> Effect;

 private:
  engine::Ref<sequencing::PloverSequence> ploverSequence;
};

// How a wave of one kind flies, and the one that does.
struct ProjectileConfig {
  engine::Ref<engine::SceneObject> ProjectileReference;  // with a BlastProjectile
  engine::Curve CurveZ;                                  // over its way: the share of Speed that it has
  engine::Curve CurveY;                                  // over its way: its height above the straight line
  engine::Vec3 Offset{0};
  float Speed = 0;  // more than the hero's
  float Distance = 0;
  void Describe(engine::Fields&);

  void Init(engine::SceneObject& parent);
  void DeInit();
  void Reset();
  void Enable(bool on);
  void OffsetWorld(engine::Vec3 offset);
  void FadeOut();

  bool InProgress = false, FadedOut = false;
  ClearType Type = ClearType::Shield;  // of the flight
  float Way = 0;                       // how far it flies
  float Progress = 0;                  // the share of that which is done
  engine::Vec3 StartPosition{0}, EndPosition{0};
  engine::Delegate<void()> Callback;
  engine::Ref<BlastProjectile> Projectile;
};

// The waves of a hero.
class ProjectilesConfiguration : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  ProjectileConfig ShockwaveBlast, SuperjumpShockwaveBlast, Superjump, SaveMeBlast, ShieldBlast, SuperpowerBlast;
};

}  // namespace game
