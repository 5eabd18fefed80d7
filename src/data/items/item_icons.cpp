// The inventory's pictures.
#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "data/items/rz_item_mgr.h"

namespace game {

using engine::Sprite;
using Paths = RZResoucesPath;

namespace {

// The path comes from the row's type and only the picture's name from the caller, so a name has to
// belong to the same row as the type.
Sprite* IconOfItem(const GameItemsData& item, const std::string& name) {
  return RZResourceManager::Instance().LoadSprite(Paths::GetItemIconSpritePath(item.type), name);
}

}  // namespace

// GetItemData throws for an id that a loaded table lacks, before a sprite is asked for.
Sprite* RZItemMgr::GetItemIconById(int id) { return IconOfItem(GetItemData(id), GetItemData(id).icon); }
Sprite* RZItemMgr::GetItemIconLargeById(int id) { return IconOfItem(GetItemData(id), GetItemData(id).iconLarge); }

Sprite* RZItemMgr::GetItemIconBoxesReward(int id) {
  const GameItemsData& item = GetItemData(id);
  // The reward picture is optional in the table: an empty name falls back to the large icon.
  return IconOfItem(item, item.iconBoxesReward.empty() ? item.iconLarge : item.iconBoxesReward);
}

// There is no item here to take a type from, so the name is looked up under the path of
// ItemType::Level.
Sprite* RZItemMgr::GetItemIconImageName(const std::string& name) {
  return RZResourceManager::Instance().LoadSprite(Paths::GetItemIconSpritePath(ItemType::Level), name);
}
Sprite* RZItemMgr::GetBuffIconById(int id) {
  return RZResourceManager::Instance().LoadSprite(Paths::GetBuffIconPath(), GetItemData(id).icon);
}
Sprite* RZItemMgr::GetOpenFunIcon(const std::string& name) {
  return RZResourceManager::Instance().LoadSprite(Paths::GetOpenFunIconPath(), name);
}
Sprite* RZItemMgr::GetSignIcon(const std::string& name) {
  return RZResourceManager::Instance().LoadSprite(Paths::GetSignIconPath(), name);
}

Sprite* RZItemMgr::GetItemColorByQuality(int quality, FramIconBgType kind) {
  const QualityConfig* row = QualityConfigMgr::Find(quality);
  // An unknown quality gives null here, without the plain row and the error line of
  // GetItemQualityData.
  if (!row) return nullptr;
  // Default, and a number outside the enumeration, ends at itemFrame.
  const std::string& name = kind == FramIconBgType::Mounts      ? row->rideFrame
                            : kind == FramIconBgType::Feagments ? row->fragmentsFrame
                            : kind == FramIconBgType::Fashion   ? row->fashionFrame
                                                                : row->itemFrame;
  return RZResourceManager::Instance().LoadSprite(Paths::GetFrameSpritePath(), name);
}
Sprite* RZItemMgr::GetItemColorById(int id, FramIconBgType kind) {
  return GetItemColorByQuality(GetItemData(id).quality, kind);
}

engine::SceneObject* RZItemMgr::GetItemIcon(engine::SceneObject& parent) {
  auto* cell = RZResourceManager::Instance().LoadUIPrefab("Common", "ItemIcon");
  if (!cell) return nullptr;
  // The loaded prefab is the template. Callers get a copy under their parent, so what they change
  // on it stays out of the next cell.
  engine::SceneObject& copy = Instantiate(*cell, &parent);
  copy.SetLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  return &copy;
}

}  // namespace game
