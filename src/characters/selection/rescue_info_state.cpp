#include "characters/selection/rescue_info_state.h"

#include "characters/selection/character_selection_ui_controller.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "shell/states/state_data_type.h"
#include "shell/text/localizer.h"

namespace game {

STATE_DATA(RescueInfo, CharacterType);

class RescueInfoUIController : public UIController {
 public:
  void Describe(engine::Fields& f) override {
    UIController::Describe(f);
    f("Text", text_)("Image", image_)("Sprites", Sprites);
  }

  void SetCharacter(CharacterType type) {
    if (type < CharacterType::Rufo || type > CharacterType::Oskar) return;
    image_->SetSprite(Sprites.at(size_t(type) - 1));
    if (const auto key = RescueTextKey(type)) text_->Localize(*key + "_description");
  }

 private:
  engine::Ref<Localizer> text_;
  engine::Ref<engine::Image> image_;
  std::vector<engine::Ref<engine::Sprite>> Sprites;  // from Rufo to Oskar
};
CLASS(RescueInfoUIController).MustBind();

void RescueInfoState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  static_cast<RescueInfoUIController&>(*uiController).SetCharacter(data.Or(CharacterType::None));
}

}  // namespace game
