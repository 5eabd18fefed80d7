#include "shell/overlays/coin_fly_controller.h"

#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

using engine::Vec3;

CLASS(FlySingleCoin);
CLASS(CoinFlyController);

void FlySingleCoin::init(Point startPoint, Point endPoint, float scale, engine::Random& random) {
  Node().SetActive(true);
  m_StartPoint = startPoint;
  m_EndPoint = endPoint;
  m_MoveSpeed = 0.8f;
  timeScale = scale;
  timer = 0;
  const float x = float(random.Range(-80, 80)), y = float(random.Range(-50, 50));
  const Vec3 start = m_StartPoint->LocalPosition();
  Node().SetLocalPosition({start.x + x, start.y + y, 0});
}

void FlySingleCoin::Logic() {
  if (!m_EndPoint) return;
  constexpr float kUnits = 300;  // a second at speed 1
  const float delta = engine::Time::Delta(), step = m_MoveSpeed * delta * timeScale * kUnits;
  const float frames = delta * 60;  // it gains as much speed in any frame rate
  Vec3 at = Node().LocalPosition();
  if (glm::length(at - m_EndPoint->LocalPosition()) < 10) return Node().SetActive(false);
  timer += delta;
  const Vec3 start = m_StartPoint->LocalPosition(), up = Node().LocalRotation() * engine::kUp;
  if (timer < 0.25f) {
    at += up * (at.y < start.y ? -step : step);
    if (at.x < start.x - 25)
      at.x -= step;
    else if (at.x > start.x + 25)
      at.x += step;
    Node().SetLocalPosition(at);
    m_MoveSpeed += timeScale * 0.01f * frames;
  } else if (timer >= 0.45f && timer < 0.65f) {
    Node().SetLocalPosition(at - up * step);
    m_MoveSpeed += timeScale * 0.05f * frames;
  } else if (timer >= 0.75f) {
    const float way = delta * timeScale * m_MoveSpeed * Node().WorldScale().x;  // canvases differ in the world's units
    Node().SetPosition(engine::MoveTowards(Node().Position(), m_EndPoint->Position(), way));
    m_MoveSpeed = (m_MoveSpeed + 2 * frames) * std::pow(timeScale, frames);
  }
}

void CoinFlyController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("coinObjects", coinObjects)("jadObjects", jadObjects)("coinParent", coinParent)("jadParent", jadParent);
  f("coinEndPoint", coinEndPoint)("jadEndPoint", jadEndPoint)("coinStartPoint", coinStartPoint);
  f("jadStartPoint", jadStartPoint)("coinBlock", coinBlock);
}

void CoinFlyController::StartUp() {
  coinParent->SetActive(false);
  jadParent->SetActive(false);
  SetResting(true);
}

void CoinFlyController::SetFly(CoinType type, float timeScale) {
  flyStart = true;
  SetResting(false);
  coinParent->SetActive(type != CoinType::jade);
  jadParent->SetActive(type != CoinType::coin);
  coinBlock->SetActive(true);
  m_coinType = type;
  StopRoutines();  // a new burst takes the coins of the last one
  StartRoutine(SetAllFly(type, timeScale));
}

engine::Routine CoinFlyController::SetAllFly(CoinType type, float timeScale) {
  if (timeScale < 0.0001f) timeScale = 0.001f;
  launching_ = true;
  if (type != CoinType::jade) {
    for (size_t i = 0; i < coinObjects.size(); ++i) {
      coinObjects[i]->init(coinStartPoint, coinEndPoint, timeScale, random_);
      co_await engine::Seconds{0.02f / timeScale};
    }
  }
  if (type != CoinType::coin) {
    for (size_t i = 0; i < jadObjects.size(); ++i) {
      jadObjects[i]->init(jadStartPoint, jadEndPoint, timeScale, random_);
      co_await engine::Seconds{0.02f / timeScale};
    }
  }
  launching_ = false;
}

void CoinFlyController::FrameTick() {
  bool flying = launching_;
  auto fly = [&](const std::vector<engine::Ref<FlySingleCoin>>& coins) {
    for (auto& coin : coins) {
      coin->Logic();
      flying |= coin->Node().ActiveSelf();
    }
  };
  if (m_coinType != CoinType::jade) fly(coinObjects);
  if (m_coinType != CoinType::coin) fly(jadObjects);
  if (flying) return;
  coinBlock->SetActive(false);
  flyStart = false;
  SetResting(true);
}

}  // namespace game
