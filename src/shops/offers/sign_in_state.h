#pragma once
#include <vector>

#include "data/config/shop_tables.h"
#include "shell/states/popup_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

// One day of the sign-in.
class SignInItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitView(const SignInData& day, bool currentDay, bool isMask,
                const engine::SceneObject* box);  // box: in the icon's place

 private:
  engine::Ref<engine::Text> m_CountText;
  engine::Ref<engine::Image> m_IconImg;
  engine::Ref<engine::SceneObject> m_Mask, m_CurrentDay, boxTan;
};

class SignInUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  engine::SceneObject* GetBoxItem(int itemId) const;  // the template of its chest; null for what isn't one

  std::vector<engine::Ref<SignInItem>> m_SignInItemList;

 private:
  engine::Ref<GameActionButton> m_SignBtn;
  std::vector<engine::Ref<engine::SceneObject>> box;  // by quality
};

// The daily sign-in. In this edition it only shows the days: signing in gives nothing.
class SignInState : public PopupState<SignInUIController> {
 public:
  using PopupState::PopupState;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
