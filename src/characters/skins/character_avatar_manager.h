#pragma once
#include <map>

#include "engine/objects/component.h"

namespace engine {
class Material;
class Mesh;
class SkinnedMeshRenderer;
class Texture;
}  // namespace engine

namespace game {

enum class AvatarPart { Hair, Clothes, Trousers, Shoes, Weapon };

// Dresses a model from the templates in Prefabs/Avatar, and makes one skinned mesh of them for the renderer beside it.
// A part's bones are the model's own of the same names. No hero of this edition is dressed this way. Unused in this
// edition.
class CharacterAvatarManager : public engine::Component {
 public:
  using Name = const std::string&;

  CharacterAvatarManager();
  ~CharacterAvatarManager() override;
  void Describe(engine::Fields&) override;

  void InitAvatar(Name hair, Name clothes, Name trousers, Name shoes);
  void InitFemaleAvatar(Name hair, Name clothes, Name trousers, Name shoes, Name weapon);
  void ChangePart(AvatarPart part, Name name);  // only one that is loaded
  Name GetPartName(AvatarPart part) const { return m_AvatarPartInfos.at(part).name; }
  // Both do nothing without a fever material.
  void SetFeverMat();
  void SetDefaultMat();

  bool m_IsCombine = false;  // the parts' textures go into one atlas, so that one material draws all
  engine::Ref<engine::Material> m_CombineMaterial, m_FeverMaterial;
  int m_CombineTextureSize = 1024;  // pixels, both ways

 private:
  struct AvatarPartInfo {
    std::string name;
    engine::Ref<engine::Mesh> mesh;
    std::vector<engine::Ref<engine::Material>> materials;  // one for each sub-mesh
    std::vector<engine::Ref<engine::SceneObject>> bones;
  };

  void LoadParts(std::initializer_list<std::string> names);  // in the order of AvatarPart
  bool LoadPart(AvatarPart part, Name name);                 // false when nothing has changed
  void Combine();
  engine::SkinnedMeshRenderer& Renderer() const;

  std::string m_ShaderMainTexName = "_MainTex";
  std::vector<engine::Ref<engine::SceneObject>> m_AllFacshionMesh;  // the model's own clothes, which the parts replace
  std::map<AvatarPart, AvatarPartInfo> m_AvatarPartInfos;
  std::unique_ptr<engine::Mesh> mesh_;
  std::unique_ptr<engine::Texture> atlas_;
};

}  // namespace game
