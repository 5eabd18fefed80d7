/*
 * Puts rows made elsewhere under one content node and remembers them, so that Clear can destroy
 * them.
 */
#include "shell/lists/scroll_view.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(ScrollView).MustBind();

void ScrollView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Content", m_Content);
}

void ScrollView::AddItem(engine::SceneObject& item) {
  m_Items.emplace_back(item);
  item.SetParent(m_Content.Get(), false);
}

void ScrollView::Clear() {
  // The member is already empty while the rows are being destroyed.
  for (const auto& item : std::exchange(m_Items, {})) engine::Destroy(item);
}

}  // namespace game
