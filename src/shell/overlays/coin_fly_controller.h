#pragma once
#include <vector>

#include "engine/geometry/random.h"
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace game {

// One coin of a burst: it leaps from the start, hangs, sinks, and then shoots to the end point.
class FlySingleCoin : public engine::Component {
 public:
  using Point = engine::Ref<engine::SceneObject>;
  void init(Point startPoint, Point endPoint, float timeScale, engine::Random& random);
  void Logic();  // one frame of the flight

 private:
  Point m_StartPoint, m_EndPoint;
  float m_MoveSpeed = 0;
  float timer = 0;  // seconds since the launch
  float timeScale = 1;
};

// Gold or magatama ("jade") that bursts from a reward and flies to the balances (@widgets/coin_fly).
class CoinFlyController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;
  void OnDisable() override { launching_ = false; }  // a screen lies above: the coins that haven't left stay
  void SetFly(CoinType type, float timeScale);

  std::vector<engine::Ref<FlySingleCoin>> coinObjects, jadObjects;
  engine::Ref<engine::SceneObject> coinParent, jadParent, coinEndPoint, jadEndPoint, coinStartPoint, jadStartPoint;
  engine::Ref<engine::SceneObject> coinBlock;  // takes all touches meanwhile
  CoinType m_coinType = CoinType::coin;
  bool flyStart = false;

 private:
  engine::Routine SetAllFly(CoinType type, float timeScale);
  bool launching_ = false;  // some haven't left yet
  engine::Random random_;   // its own: what chance decides in the game doesn't depend on a picture
};

}  // namespace game
