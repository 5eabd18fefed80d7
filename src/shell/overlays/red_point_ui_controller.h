#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/value.h"
#include "shell/enums.h"

namespace engine {
class UiRect;
}

namespace game {

class EventBus;

// Red dots on a button, at its upper right corner. Whoever has news for a kind of button fires that kind's event with
// true, and with false once the player has seen them; an event without a bool changes nothing.
class RedPointUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;

  void RefreshRedPonit(const engine::Value& data);
  void ShowPoint(bool show);
  void ShowPointNew(bool show);
  void UpdateRedPointPos(const engine::UiRect* rect = nullptr);  // to the corner of that one, or of the button

  engine::Ref<engine::SceneObject> redpoint, redpointnew;  // templates
  std::vector<RedPointUIType> RedPointUITypeList;          // what it listens for

 private:
  template <class F>
  void ForEachEvent(F use) const;
  engine::Ref<engine::SceneObject> mRedPoint, mRedPointNew;
  engine::Ref<EventBus> bus_;  // while it listens
};

}  // namespace game
