#pragma once
#include <bit>

#include "engine/content/resources.h"
#include "runner/character/enums.h"
#include "runner/track/enums.h"

namespace engine {
class Sprite;
}

namespace game {

class FCCharacterController;

// What a skin consists of.
class SkinData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;
  bool IsUnlockable() const { return Type != SkinDataType::NoSuperpower; }
  bool HasAddons() const { return IsUnlockable(); }
  int SkinPartCount() const { return std::popcount(unsigned(SkinParts)); }
  engine::Sprite* Picture() const;  // that of its item; null without one

  std::string Id;
  int ExtraLives = 0;
  int SkinParts = 0;  // bits of SkinPartType; content lists their names
  SkinDataType Type = SkinDataType::Normal;
  bool IsPreregistrationReward = false;

 private:
  std::vector<SkinPartType> parts_;
};

// The light in which a hero is seen in a gadget's stage.
struct GadgetColorPair {
  game::GadgetType GadgetType{};
  engine::Color LightColor = engine::kWhite, WrapColor = engine::kWhite;
  DESCRIBE(GadgetType, LightColor, WrapColor)
};

// One character that the player can wear: a hero in one of his skins.
class CharacterSkinGroup : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  SkinData& DefaultSkin() const { return *Skins.at(0); }
  SkinData* GetSkinByID(std::string_view id) const;  // null for none
  bool ContainsSkin(std::string_view id) const { return GetSkinByID(id) != nullptr; }
  std::vector<engine::Ref<SkinData>> UnlockableSkins() const;
  const GadgetColorPair* GetColorPairForGadgetType(GadgetType type) const;  // null for none
  FCCharacterController* GetCharacter() const;  // his model's template; null, with a warning, when it can't be loaded

  game::CharacterType CharacterType = game::CharacterType::None;
  std::vector<engine::Ref<SkinData>> Skins;
  engine::Ref<engine::SceneObject> AnimationStateMachine;  // a template with the machine and its relay
  std::string Id;                                          // the `model` of its item
  bool IsUseWeaponMerge = false;
  std::string CharacterPath;  // of the model, which is loaded only when it is worn
  engine::Ref<engine::SceneObject> SuperpowerReference;
  engine::Color ColorLight = engine::kWhite, ColorMiddle = engine::kWhite, ColorDark = engine::kWhite;  // of effects
  engine::Color ColorBackground = engine::kWhite;
  std::vector<GadgetColorPair> GadgetColors;
};

// Unused in this edition.
struct CharacterTypeUtils {
  static std::string CharacterTypeAsString(CharacterType type);  // raises an error for Invalid
};

}  // namespace game
