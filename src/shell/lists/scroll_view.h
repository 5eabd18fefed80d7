#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace game {

// A list whose rows others make: it keeps them below its content until it is cleared.
class ScrollView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void AddItem(engine::SceneObject& item);
  std::vector<engine::Ref<engine::SceneObject>> GetItems() const { return m_Items; }
  void Clear();  // destroys the rows

 private:
  engine::Ref<engine::SceneObject> m_Content;
  std::vector<engine::Ref<engine::SceneObject>> m_Items;
};

}  // namespace game
