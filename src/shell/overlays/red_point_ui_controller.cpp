#include "shell/overlays/red_point_ui_controller.h"

#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "sequencing/plover_sequence.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

using engine::SceneObject;
using engine::UiRect;

CLASS(RedPointUIController);

namespace {

// The rect is the button's own or that of a child.
void PutInCorner(SceneObject& dot, const UiRect& rect) {
  const engine::Vec2 room = rect.Size() - dot.Get<UiRect>()->Size();
  const engine::Vec3 middle = &rect.Node() == dot.Parent() ? engine::Vec3(0) : rect.Node().LocalPosition();
  dot.SetLocalPose(middle + engine::Vec3(room / 2.0f, 0), engine::kNoRotation, engine::Vec3(1));
}

void MakeDot(engine::Ref<SceneObject>& dot, const engine::Ref<SceneObject>& original, SceneObject& button) {
  if (dot || !original) return;
  dot = engine::Instantiate(*original, &button);
  PutInCorner(*dot, *button.Get<UiRect>());
  dot->SetActive(false);
}

void Show(const engine::Ref<SceneObject>& dot, bool show) {
  if (!dot) return;
  dot->SetActive(show);
  auto* sequence = dot->Get<sequencing::PloverSequence>();
  if (show && sequence) sequence->Play(true, false);
}

}  // namespace

void RedPointUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("redpoint", redpoint).Optional("redpointnew", redpointnew);
  f("RedPointUITypeList", RedPointUITypeList);
}

void RedPointUIController::StartUp() {
  MakeDot(mRedPoint, redpoint, Node());
  MakeDot(mRedPointNew, redpointnew, Node());
}

template <class F>
void RedPointUIController::ForEachEvent(F use) const {
  for (RedPointUIType type : RedPointUITypeList) {
    if (type > RedPointUIType::Mount) continue;
    const bool worn = type == RedPointUIType::Fashion || type == RedPointUIType::Mount;
    // Their ids run on in the order of the kinds.
    use(worn ? int(RedPointEvents::REDPOINT_VorodFashion) : RedPointEvents::REDPOINT_VorodGrade - int(type));
    if (worn) use(CommonEvents::RZ_ITEM_DATA_CHANGE);
  }
}

void RedPointUIController::OnEnable() {
  bus_ = Main::Instance().eventBus;
  ForEachEvent([&](int id) { bus_->AddListener(id, {this, &RedPointUIController::RefreshRedPonit}); });
}

void RedPointUIController::OnDisable() {
  if (!bus_) return;
  ForEachEvent([&](int id) { bus_->RemoveListener(id, {this, &RedPointUIController::RefreshRedPonit}); });
}

void RedPointUIController::RefreshRedPonit(const engine::Value& data) {
  if (const bool* news = data.As<bool>()) ShowPoint(*news);
}

void RedPointUIController::ShowPoint(bool show) { Show(mRedPoint, show); }
void RedPointUIController::ShowPointNew(bool show) { Show(mRedPointNew, show); }

void RedPointUIController::UpdateRedPointPos(const UiRect* rect) {
  if (mRedPoint) PutInCorner(*mRedPoint, rect ? *rect : *Get<UiRect>());
}

}  // namespace game
