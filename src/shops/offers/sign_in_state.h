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
  void ShowDays();
  engine::SceneObject* GetBoxItem(int itemId) const;  // the template of its chest; null for what isn't one

  std::vector<engine::Ref<SignInItem>> m_SignInItemList;

 private:
  engine::Ref<GameActionButton> m_SignBtn;
  std::vector<engine::Ref<engine::SceneObject>> box;  // by quality
};

// The daily sign-in. Once today's award is taken and its list closed, the screen closes, too.
class SignInState : public PopupState<SignInUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;

 private:
  void TakeAward();

  bool isTaken_ = false;  // since it opened
};

}  // namespace game
