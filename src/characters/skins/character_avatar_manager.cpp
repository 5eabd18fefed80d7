#include "characters/skins/character_avatar_manager.h"

#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"

namespace game {

using engine::Mesh;
using engine::SceneObject;

CLASS(CharacterAvatarManager);

namespace {

// A square picture with an equal square field for each texture.
class Atlas {
 public:
  Atlas(int size, size_t textureCount)
      : columns_(int(std::ceil(std::sqrt(double(textureCount))))),
        field_(size / std::max(columns_, 1)),
        picture_{size, size, std::vector<uint8_t>(size_t(size) * size_t(size) * 4, 255)} {}

  // Copies the texture into the next field, and moves the mesh's texture coordinates there. No texture leaves it white.
  void Add(const engine::Texture* texture, Mesh& mesh) {
    const int left = used_ % columns_ * field_;
    const int bottom = used_ / columns_ * field_;
    ++used_;
    if (texture && !texture->Pixels().pixels.empty()) {
      const engine::Bitmap& from = texture->Pixels();
      for (int y = 0; y < field_; ++y)
        for (int x = 0; x < field_; ++x)
          std::copy_n(from.At(x * from.width / field_, y * from.height / field_), 4, picture_.At(left + x, bottom + y));
    }
    mesh.uv.resize(mesh.vertices.size(), engine::Vec2(0));
    for (engine::Vec2& uv : mesh.uv) uv = (uv * float(field_) + engine::Vec2(left, bottom)) / float(picture_.width);
  }

  engine::Bitmap TakePicture() { return std::move(picture_); }

 private:
  int columns_;
  int field_;  // pixels
  engine::Bitmap picture_;
  int used_ = 0;
};

}  // namespace

CharacterAvatarManager::CharacterAvatarManager() = default;
CharacterAvatarManager::~CharacterAvatarManager() = default;

void CharacterAvatarManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ShaderMainTexName", m_ShaderMainTexName).Optional("m_CombineMaterial", m_CombineMaterial);
  f.Optional("m_FeverMaterial", m_FeverMaterial)("m_CombineTextureSize", m_CombineTextureSize);
  f("m_IsCombine", m_IsCombine)("m_AllFacshionMesh", m_AllFacshionMesh);
}

engine::SkinnedMeshRenderer& CharacterAvatarManager::Renderer() const {
  return *engine::Ref(Get<engine::SkinnedMeshRenderer>());
}

void CharacterAvatarManager::InitAvatar(Name hair, Name clothes, Name trousers, Name shoes) {
  LoadParts({hair, clothes, trousers, shoes});
}

void CharacterAvatarManager::InitFemaleAvatar(Name hair, Name clothes, Name trousers, Name shoes, Name weapon) {
  LoadParts({hair, clothes, trousers, shoes, weapon});
}

void CharacterAvatarManager::LoadParts(std::initializer_list<std::string> names) {
  bool changed = false;
  int part = 0;
  for (Name name : names) changed |= LoadPart(AvatarPart(part++), name);
  if (changed) Combine();
}

void CharacterAvatarManager::ChangePart(AvatarPart part, Name name) {
  if (m_AvatarPartInfos.contains(part) && LoadPart(part, name)) Combine();
}

bool CharacterAvatarManager::LoadPart(AvatarPart part, Name name) {
  if (m_AvatarPartInfos.contains(part) && GetPartName(part) == name) return false;
  const std::string path = part == AvatarPart::Weapon ? RZResoucesPath::GetCharacterWeaponAsset(name)
                                                      : RZResoucesPath::GetCharacterAvatarPartAsset(name);
  const SceneObject* original = RZResourceManager::Instance().Load<SceneObject>(path);
  if (!original || !original->GetBelow<engine::SkinnedMeshRenderer>()) {
    BlLog::Error("There is no skinned avatar part {0}", path);
    return false;
  }
  SceneObject& copy = engine::Instantiate(*original);  // only a living renderer has made its bones
  const auto& renderer = *copy.GetBelow<engine::SkinnedMeshRenderer>();
  AvatarPartInfo info{name, renderer.mesh, renderer.SharedMaterials(), {}};
  for (auto& bone : renderer.bones) {
    SceneObject* own = Node().FindBelow(bone->Name());
    info.bones.emplace_back(own ? own : &Node());  // leaving it out would shift the bones after it
  }
  engine::Destroy(&copy);
  m_AvatarPartInfos[part] = std::move(info);
  return true;
}

void CharacterAvatarManager::Combine() {
  const bool merges = m_IsCombine && m_CombineMaterial;
  std::deque<Mesh> pieces;  // a copy of each sub-mesh, so that the parts' own meshes stay as they are
  std::vector<Mesh::Part> parts;
  std::vector<engine::Ref<engine::Material>> materials;
  std::vector<engine::Ref<SceneObject>> bones;
  for (const auto& [part, info] : m_AvatarPartInfos) {
    for (size_t i = 0; i < info.mesh->subMeshes.size(); ++i) {
      const Mesh::Part subMesh{info.mesh.Get(), int(i)};
      pieces.emplace_back().Combine({&subMesh, 1}, true);
      parts.push_back({&pieces.back()});
      materials.push_back(info.materials.at(i));
      bones.insert(bones.end(), info.bones.begin(), info.bones.end());
    }
  }
  if (merges) {
    const engine::ShaderName mainTexture(m_ShaderMainTexName);
    Atlas atlas(m_CombineTextureSize, pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) atlas.Add(materials[i]->GetTexture(mainTexture), pieces[i]);
    atlas_ = std::make_unique<engine::Texture>();
    atlas_->SetImage(atlas.TakePicture());
    m_CombineMaterial->SetTexture(mainTexture, atlas_.get());
    materials = {m_CombineMaterial};
  }
  mesh_ = std::make_unique<Mesh>();
  mesh_->Combine(parts, merges);
  Renderer().mesh = mesh_.get();
  Renderer().bones = std::move(bones);
  Renderer().SetSharedMaterials(std::move(materials));
  for (auto& clothes : m_AllFacshionMesh) clothes->SetActive(false);
}

void CharacterAvatarManager::SetFeverMat() {
  if (!m_FeverMaterial) return;
  const engine::ShaderName mainTexture(m_ShaderMainTexName);
  m_FeverMaterial->SetTexture(mainTexture, m_CombineMaterial->GetTexture(mainTexture));
  Renderer().SetSharedMaterial(m_FeverMaterial);
}

void CharacterAvatarManager::SetDefaultMat() {
  if (m_FeverMaterial) Renderer().SetSharedMaterial(m_CombineMaterial);
}

}  // namespace game
