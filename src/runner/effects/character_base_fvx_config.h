#pragma once
// The effects that a hero carries: glows of his weapon, dust of his dash, smoke. They hang hidden on his joints until
// the game shows one by its name. Boss fights and the fever have lists of their own.
#include <map>
#include <memory>

#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"

namespace game {

ENUM(FVXList_Type, None, BossFight, Fever)

struct FVXInfo {
  std::string Descript;                         // for authors
  std::string EffectName_DevADD;                // its name; blanks around it don't count
  std::string rootName;                         // the object that it hangs on; the hero himself without one
  engine::Ref<engine::SceneObject> FVX_Prefab;  // may be absent: then there is a name and nothing to see
  engine::Vec3 LocalPos{0}, LocalRot{0};        // degrees
  void Describe(engine::Fields&);
};

// Authored once for a hero; each hero in the scene works on a copy of his own.
class CharacterBaseFVXConfig : public engine::Asset {
 public:
  using Effects = std::map<std::string, engine::Ref<engine::SceneObject>, std::less<>>;
  void Describe(engine::Fields&) override;
  std::unique_ptr<CharacterBaseFVXConfig> Copy() const;  // with the authored lists alone
  void SetRootInfo(engine::SceneObject& root) { RootSceneObject = root; }

  void InitBaseEffectDic();
  void AddBaseEffectDic(const FVXInfo& info);  // nothing when its name is there
  void RevertFVX_List(FVXList_Type type);      // makes those that are missing
  // Makes all of them anew for the caller, one object for each entry.
  void RevertFVX_List(std::vector<engine::Ref<engine::SceneObject>>& objects, FVXList_Type type);

  void SetEffectActiveSelf(std::string_view name, bool active) { SetActive(BaseEffectDic, name, active); }
  void SetBossEffectActiveSelf(std::string_view name, bool active) { SetActive(BossEffectDic, name, active); }
  void SetFeverEffectActiveSelf(std::string_view name, bool active) { SetActive(FeverEffectDic, name, active); }
  void DisableAllBaseEffect() { HideAll(BaseEffectDic); }
  void DisableAllBossEffect() { HideAll(BossEffectDic); }
  void DisableAllFeverEffect() { HideAll(FeverEffectDic); }

  // An unknown name leaves `found` as it is.
  void ReturnBaseFVX(std::string_view name, engine::Ref<engine::SceneObject>& found) const;
  template <class T>
  void ReturnBaseFVX(std::string_view name, engine::Ref<T>& found) const {
    if (auto* effect = Find(BaseEffectDic, name)) found = *effect ? (*effect)->template Get<T>() : nullptr;
  }
  const std::vector<FVXInfo>& Return_BaseFVX_List() const { return FVX_List; }
  const std::vector<FVXInfo>& Return_Boss_FVX_List() const { return Boss_FVX_List; }
  const std::vector<FVXInfo>& Return_Fever_FVX_List() const { return Fever_FVX_List; }

 private:
  static const engine::Ref<engine::SceneObject>* Find(const Effects& effects, std::string_view name);
  static void SetActive(const Effects& effects, std::string_view name, bool active);
  static void HideAll(const Effects& effects);
  engine::SceneObject& Make(const FVXInfo& info) const;

  std::vector<FVXInfo> FVX_List, Boss_FVX_List, Fever_FVX_List;
  Effects BaseEffectDic, BossEffectDic, FeverEffectDic;
  engine::Ref<engine::SceneObject> RootSceneObject;
};

}  // namespace game
