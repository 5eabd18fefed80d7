#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "shell/enums.h"

namespace game {

// One coin of a burst: it leaps from the start, hangs, sinks, and then shoots to the end point. Unused in this edition.
class FlySingleCoin : public engine::Component {
 public:
  using Point = engine::Ref<engine::SceneObject>;
  void init(Point startPoint, Point endPoint, float timeScale);
  void Logic();  // one frame of the flight

 private:
  Point m_StartPoint, m_EndPoint;
  float m_MoveSpeed = 0;
  float timer = 0;  // seconds since the launch
  float timeScale = 1;
};

// Coins or jade that burst from a reward and fly to the balances. Lives in the layer of screen effects. Unused in this
// edition.
class CoinFlyController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;
  void SetFly(CoinType type, float timeScale);

  std::vector<engine::Ref<FlySingleCoin>> coinObjects, jadObjects;
  engine::Ref<engine::SceneObject> coinParent, jadParent, coinEndPoint, jadEndPoint, coinStartPoint, jadStartPoint;
  engine::Ref<engine::SceneObject> coinBlock;  // takes all touches meanwhile
  CoinType m_coinType = CoinType::coin;
  bool flyStart = false;

 private:
  engine::Routine SetAllFly(CoinType type, float timeScale);
  bool launching_ = false;  // some haven't left yet
};

}  // namespace game
