#include "runner/hud/combo_setter.h"

#include "engine/clips/state_player.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(ComboSetter)
    .MustBind()
    .Call("ChangeBackgroundAndCombo", &ComboSetter::ChangeBackgroundAndCombo)
    .Call("ResetAnimator", &ComboSetter::ResetAnimator);

void ComboSetter::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BGIcon_List", BGIcon_List)("Target_Image", Target_Image)("Target_Text", Target_Text)("animator", animator);
  f("Discript_List", Discript_List)("BG_Pos", BG_Pos)("Words", Words)("BG_Image", BG_Image);
}

void ComboSetter::SetBGIndex(int label) {
  const auto index = size_t(label);
  if (label < 0 || index >= Discript_List.size() || index >= BG_Pos.size()) return;
  BG_Image->SetSprite(Discript_List[index]);
  BG_Image->SetNativeSize();
  BG_Image->Node().SetLocalPosition({BG_Pos[index], 0});
  for (size_t i = 0; i < Words.size(); ++i) Words[i]->SetActive(i == index);
}

void ComboSetter::SetTargetSpriteAndTargetCombo(int combo) {
  if (BGIcon_List.empty()) return;
  Target_Sprite = BGIcon_List[Target_SpriteIndex++ % BGIcon_List.size()];
  Target_Combo = combo;
}

void ComboSetter::PlayAnimation() { animator->SetBool("ChangeCombo", true); }
void ComboSetter::ResetAnimator() { animator->SetBool("ChangeCombo", false); }

void ComboSetter::ChangeBackgroundAndCombo() {
  if (Target_Sprite) Target_Image->SetSprite(Target_Sprite);
  Target_Text->SetText(std::to_string(Target_Combo));
}

void ComboSetter::ResetALL() {
  if (!BGIcon_List.empty()) Target_Sprite = BGIcon_List[0];
  Target_Combo = 0;
  ChangeBackgroundAndCombo();
  ResetAnimator();
}

void ComboSetter::ReFreshCountText(int count) { Target_Text->SetText(std::to_string(count)); }

}  // namespace game
