#include "shell/lists/auto_scroll.h"

#include "engine/interface/scroll_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "sequencing/bound_members.h"

namespace game {

CLASS(AutoScroll);
BIND_MEMBERS(AutoScroll).Call<&AutoScroll::Init>("Init").Call<&AutoScroll::EnableScrolling>("EnableScrolling");

void AutoScroll::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("scrollSpeed", scrollSpeed)("minScroll", minScroll)("ScrollingEnabled", ScrollingEnabled);
}

void AutoScroll::Init() {
  contenUiRect = engine::Ref(Get<engine::ScrollRect>())->Content();
  contenUiRect->SetAnchoredPosition({contenUiRect->AnchoredPosition().x, std::abs(contenUiRect->OffsetMin().y)});
}

void AutoScroll::OnUpdate() {
  if (!ScrollingEnabled || !contenUiRect) return;
  ScrollingEnabled = contenUiRect->AnchoredPosition().y > minScroll;
  if (ScrollingEnabled) Move();
}

void AutoScroll::Move() {
  engine::SceneObject& content = contenUiRect->Node();
  content.SetPosition(content.Position() - engine::kUp * scrollSpeed * engine::Time::Delta());
}

}  // namespace game
