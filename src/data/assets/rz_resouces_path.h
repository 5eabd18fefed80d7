/*
 * Builds content paths as plain strings from fixed folders and a name, a language or an item type;
 * nothing is loaded or checked for existence. For items, three types lead to a model under
 * "Prefabs/Avatar", and the others fall back to an icon folder.
 */
#pragma once
#include <string>

#include "data/enums.h"

namespace game {

// Where the game's pictures, screens, effects and models lie in the content. Folders for sprites are named without
// "Atlases/", as RZResourceManager wants them.
struct RZResoucesPath {
  static constexpr const char *SPRITE_PATH = "Atlases", *PREFAB_PATH = "Prefabs", *TEXTURE_PATH = "Texture",
                              *MODULE_GAMELEVEL_PATH = "GameLevel", *MODULE_MENUTIPS_PATH = "MenuTips",
                              *MODULE_SHOWMSG_PATH = "ShowMsg", *MODULE_PLAYERINFO_PATH = "PlayerInfo",
                              *MODULE_EFFECT_PATH = "Effect";

  // Adds the prefix that the sprite folders below leave out: "Icon/Buff" becomes
  // "Atlases/Icon/Buff".
  static std::string GetUIPath(const std::string& path) { return "Atlases/" + path; }
  static std::string GetCharacterAvatarPartAsset(const std::string& name) { return "Prefabs/Avatar/" + name; }
  static std::string GetCharacterMountAsset(const std::string& name) { return "Prefabs/Avatar/Mount/" + name; }
  static std::string GetCharacterWeaponAsset(const std::string& name) { return "Prefabs/Avatar/Weapon/" + name; }
  // The results are of two kinds. Weapon with "sword" gives the full path
  // "Prefabs/Avatar/Weapon/sword", while a type without a model ignores the name and gives only a
  // folder, such as "Icon/ItemIcon".
  static std::string GetItemModelAssetPath(ItemType type, const std::string& name) {
    switch (type) {
      case ItemType::Weapon:
        return GetCharacterWeaponAsset(name);
      case ItemType::Mount:
        return GetCharacterMountAsset(name);
      case ItemType::Clothes:
        return GetCharacterAvatarPartAsset(name);
      default:
        return GetItemIconSpritePath(type);  // it has no model
    }
  }

  // Only head icons have a folder of their own; the other types share one.
  static const char* GetItemIconSpritePath(ItemType type) {
    return type == ItemType::HeadIcon ? "Icon/HeadIcon" : "Icon/ItemIcon";
  }
  static const char* GetFrameSpritePath() { return "Icon/Frame"; }
  static const char* GetOpenFunIconPath() { return "Icon/OpenFunIcon"; }
  static const char* GetSignIconPath() { return "Icon/ItemIcon"; }
  static const char* GetBuffIconPath() { return "Icon/Buff"; }
  static const char* GetDivisionIconPath() { return "Icon/DivisionIcon"; }
  static std::string GetLocalzationPath(const std::string& language) { return "Localization/" + language; }
};

}  // namespace game
