#include "shell/overlays/coins_prefab_pool_controller.h"

#include "engine/geometry/random.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"

namespace game {

using engine::Vec3;

CLASS(CoinsMoving);
CLASS(CoinsPrefabPoolController);

void CoinsMoving::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ImageIcon", ImageIcon)("OffsetX", OffsetX)("BlendedArea", BlendedArea);
}

void CoinsMoving::InitAndMove(Vec3 current, Vec3 target, ArrivedTarget arrived) {
  callback = std::move(arrived);
  InitAndMove(current, target);
}

void CoinsMoving::InitAndMove(Vec3 current, Vec3 target) {
  CurrentPos_world = current;
  TargetPos_world = target;
  Move = true;
  Node().SetActive(true);
  a = 1;
  unit_ = Node().Parent() ? Node().Parent()->WorldScale().x : 1;
  TotalDistanceY = std::abs(current.y - target.y);
  engine::LogError("TouchPos:" + engine::FormatValue(current.x));
  NeedLineMove = current.x <= 120 * unit_;
  RevertValue = NeedLineMove ? 2 : engine::Random::Shared().Range(1.0f, 2.0f);
}

void CoinsMoving::FrameTick() {
  if (!Move) return;
  const float delta = engine::Time::Delta();
  const float left = std::abs(CurrentPos_world.y - TargetPos_world.y);
  CurrentPos_world = engine::Lerp(CurrentPos_world, TargetPos_world, 2 * delta);
  CurrentPos_world.z = TargetPos_world.z;
  if (!NeedLineMove) {
    const float done = TotalDistanceY > 0 ? (TotalDistanceY - left) / TotalDistanceY : 0;
    const float aside = OffsetX.Evaluate(done) * 0.5f * unit_;
    CurrentPos_world.x += RevertValue > 1.5f ? aside : -aside;
  }
  const float distance = glm::length(CurrentPos_world - TargetPos_world) / unit_;
  if (distance < BlendedArea) {
    a = engine::Lerp(a, 0.0f, delta);
    ImageIcon->SetColor({1, 1, 1, a});
  }
  Node().SetPosition(CurrentPos_world);
  if (distance >= 0.1f) return;
  Move = false;
  ImageIcon->SetColor(engine::kWhite);
  if (callback) callback(*this);
}

void CoinsPrefabPoolController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CoinsIconPrefab", CoinsIconPrefab)("TargetTransForm", TargetTransForm);
}

void CoinsPrefabPoolController::InitController() {
  ArrivedCallback = {this, &CoinsPrefabPoolController::ReturnCoinIconToPool};
}

void CoinsPrefabPoolController::GetAndSetCoinIconArgs(Vec3 localPosition) {
  if (FreeCoinIcon.empty()) {
    engine::SceneObject& node = engine::Instantiate(*CoinsIconPrefab, &Node());
    node.SetLocalPosition(localPosition);
    CoinsMoving& icon = *node.Get<CoinsMoving>();
    icon.InitAndMove(node.Position(), TargetTransForm->Position(), ArrivedCallback);
    BusyCoinIcon.push_back(icon);
    return;
  }
  CoinsMoving& icon = *FreeCoinIcon.front();
  BusyCoinIcon.push_back(icon);
  FreeCoinIcon.erase(FreeCoinIcon.begin());
  icon.Node().SetLocalPosition(localPosition);
  icon.InitAndMove(icon.Node().Position(), TargetTransForm->Position());
}

void CoinsPrefabPoolController::ReturnCoinIconToPool(CoinsMoving& icon) {
  std::erase(BusyCoinIcon, engine::Ref<CoinsMoving>(icon));
  icon.Node().SetActive(false);
  icon.Node().SetLocalPosition(Vec3(0));
  FreeCoinIcon.push_back(icon);
}

void CoinsPrefabPoolController::ClearAllCoinsPool() {
  for (engine::SceneObject* icon : std::vector(Node().Children())) engine::Destroy(icon);
  FreeCoinIcon.clear();
  BusyCoinIcon.clear();
}

}  // namespace game
