#include "runner/hud/qte_attack_ctrl.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(QTEATTACKCtrl);

void QTEATTACKCtrl::SetDirectionAndShow(SwipeDirection direction) {
  constexpr float kTurns[] = {-91, -271, -361, -181};  // degrees: up, down, left, right
  Node().SetLocalEuler({0, 0, kTurns[int(direction) - 1]});
  Node().SetActive(true);
}

void QTEATTACKCtrl::HideSelf() { Node().SetActive(false); }

}  // namespace game
