#pragma once
#include <vector>

#include "engine/geometry/curve.h"
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Image;
}

namespace game {

// One coin icon on its way from a tap to its target, on a curve, fading as it arrives. CoinsPrefabPoolController owns
// it.
class CoinsMoving : public engine::Component {
 public:
  using ArrivedTarget = engine::Delegate<void(CoinsMoving&)>;
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void InitAndMove(engine::Vec3 current, engine::Vec3 target);  // keeps the callback
  void InitAndMove(engine::Vec3 current, engine::Vec3 target, ArrivedTarget arrived);

  engine::Ref<engine::Image> ImageIcon;
  engine::Curve OffsetX;  // to the side, over the part of the way that is done
  float BlendedArea = 1;  // it fades within this distance

 private:
  engine::Vec3 CurrentPos_world{0}, TargetPos_world{0};
  ArrivedTarget callback;
  bool Move = false;
  float a = 1;  // how much of it can be seen
  float TotalDistanceY = 0;
  float RevertValue = 0;      // above 1.5 to the right, else to the left
  bool NeedLineMove = false;  // straight
  float unit_ = 1;            // of the interface, in the world: all distances above count in it
};

// Coin icons of the run's display: one flies for each tap that counts, and is used again after it has arrived.
class CoinsPrefabPoolController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitController();
  void GetAndSetCoinIconArgs(engine::Vec3 localPosition);
  void ReturnCoinIconToPool(CoinsMoving& icon);
  void ClearAllCoinsPool();

  CoinsMoving::ArrivedTarget ArrivedCallback;
  engine::Ref<engine::SceneObject> CoinsIconPrefab;  // a template with a CoinsMoving
  std::vector<engine::Ref<CoinsMoving>> FreeCoinIcon, BusyCoinIcon;
  engine::Ref<engine::SceneObject> TargetTransForm;
};

}  // namespace game
