#include "characters/skins/character_skin_group.h"

#include "data/config/item_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "runner/character/fc_character_controller.h"

namespace game {

CLASS(SkinData);
CLASS(CharacterSkinGroup);

void SkinData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("Id", Id)("ExtraLives", ExtraLives)("SkinParts", parts_)("Type", Type);
  f("IsPreregistrationReward", IsPreregistrationReward);
}

void SkinData::OnLoad() {
  for (SkinPartType part : parts_) SkinParts |= int(part);
}

engine::Sprite* SkinData::Picture() const {
  for (const GameItemsData& item : GameItemsDataMgr::OfType(ItemType::Clothes))
    if (item.model == Id) return RZItemMgr::GetItemIconLargeById(item.Id);
  return nullptr;
}

void CharacterSkinGroup::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("CharacterType", CharacterType)("Skins", Skins)("AnimationStateMachine", AnimationStateMachine)("Id", Id);
  f("IsUseWeaponMerge", IsUseWeaponMerge)("CharacterPath", CharacterPath)("SuperpowerReference", SuperpowerReference);
  f("ColorLight", ColorLight)("ColorMiddle", ColorMiddle)("ColorDark", ColorDark)("ColorBackground", ColorBackground);
  f("GadgetColors", GadgetColors);
}

SkinData* CharacterSkinGroup::GetSkinByID(std::string_view id) const {
  for (auto& skin : Skins)
    if (skin && skin->Id == id) return skin.Get();
  return nullptr;
}

std::vector<engine::Ref<SkinData>> CharacterSkinGroup::UnlockableSkins() const {
  auto skins = Skins;
  std::erase_if(skins, [](auto& skin) { return !skin || !skin->IsUnlockable() || skin->IsPreregistrationReward; });
  return skins;
}

const GadgetColorPair* CharacterSkinGroup::GetColorPairForGadgetType(GadgetType type) const {
  const auto found = std::ranges::find(GadgetColors, type, &GadgetColorPair::GadgetType);
  return found == GadgetColors.end() ? nullptr : &*found;
}

FCCharacterController* CharacterSkinGroup::GetCharacter() const {
  const auto* model = engine::Resources::Load<engine::SceneObject>(CharacterPath);
  if (!model) BlLog::Warn("FCCharacterController {0} load failed!", CharacterPath);
  return model ? model->Get<FCCharacterController>() : nullptr;
}

std::string CharacterTypeUtils::CharacterTypeAsString(CharacterType type) {
  std::string name(engine::NameOf(type));
  Assert::IsTrue(type >= CharacterType::None && type < CharacterType::Invalid, "Unhandled CharacterType {0}",
                 name.empty() ? std::to_string(int(type)) : name);
  return name;
}

}  // namespace game
