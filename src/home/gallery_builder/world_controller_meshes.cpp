#include "engine/drawing/material.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "home/builder/builder_helper.h"
#include "home/gallery_builder/drawing/combine_meshes_utils.h"
#include "home/gallery_builder/drawing/mesh_caching_utils.h"
#include "home/gallery_builder/world_controller.h"

namespace game {

using engine::MeshFilter;
using engine::MeshRenderer;
using engine::SceneObject;

namespace {

std::string CachePath(int worldIndex, bool fullyBuilt, const std::string& ending) {
  return engine::Format("{0}/world{1}_{2}{3}", BuilderConstants::MeshesCacheFolder(), worldIndex + 1,
                        fullyBuilt ? "build" : "trashed", ending);
}

// Written after a world's meshes, and lists them: without it, or when it lists something else, they aren't used.
std::string MarkerPath(int worldIndex, bool fullyBuilt) { return CachePath(worldIndex, fullyBuilt, ".complete"); }

engine::Material* MaterialOf(const MeshFilter& filter) { return filter.Get<MeshRenderer>()->SharedMaterial(); }

void ReleaseMeshes(const std::vector<engine::Ref<MeshFilter>>& filters) {
  for (const auto& filter : filters) ReleaseMesh(*filter);
}

}  // namespace

// --- combining ---

void WorldController::PrepareComponentsForCombineMeshes(SceneObject& parent, const Materials& materials,
                                                        Filters& targets) {
  SceneObject& group = engine::NewObject("CombineMeshes", &parent);
  for (const auto& material : materials) {
    SceneObject& target = engine::NewObject(material->Name(), &group);
    targets.push_back(target.Add<MeshFilter>());
    target.Add<MeshRenderer>().SetSharedMaterial(material);
  }
}

void WorldController::LoadParts(const AttractionController::Pairs& parts, Filters& loaded) {
  for (const auto& part : parts) {
    LoadPartMesh(*part.MeshFilter, part.MeshPath);
    loaded.push_back(part.MeshFilter);
    CombineUsedMeshFilters.push_back(part.MeshFilter);
  }
}

void WorldController::Combine(const Filters& sources, const Filters& targets, bool markNoLongerReadable) {
  for (const auto& target : targets) {
    Filters alike = sources;
    std::erase_if(alike, [&](const auto& source) { return MaterialOf(*source) != MaterialOf(*target); });
    if (alike.empty())
      ReleaseMesh(*target);
    else
      CombineMeshesUtils::Combine(alike, *target, markNoLongerReadable, Node().WorldToLocal());
  }
}

void WorldController::ReleaseUsedMeshes() { ReleaseMeshes(std::exchange(CombineUsedMeshFilters, {})); }

void WorldController::CombineMeshesPerWorld(int worldIndex, bool fullyBuilt, bool withClouds) {
  Filters sources;
  if (withClouds && LockedCloudsController) sources = LockedCloudsController->GetCloudsMeshFilters();
  CombineUsedMeshFilters = sources;  // the clouds give up their own meshes, also when the cache serves
  if (!TryUseCachedMeshes(worldIndex, fullyBuilt, withClouds)) {
    for (const auto& attraction : Attractions) LoadParts(attraction->GetVisibleMeshFiltersAndRenderers(), sources);
    Combine(sources, worldTargets_, false);
    if (!CacheMeshes(worldIndex, fullyBuilt, withClouds)) BuilderHelper::TryDeleteCachedBuilderMeshes();
  }
  ReleaseUsedMeshes();
}

void WorldController::CombineMeshesPerAttraction(int specificAttractionIndex) {
  for (size_t i = 0; i < Attractions.size(); ++i) {
    if (specificAttractionIndex != -1 && specificAttractionIndex != int(i)) continue;
    Filters sources;
    LoadParts(Attractions[i]->GetVisibleMeshFiltersAndRenderers(), sources);
    Combine(sources, attractionTargets_[i], true);
  }
  ReleaseUsedMeshes();
}

void WorldController::DecombineMeshesForAttractionAndShowUpgradeMeshes(int attractionIndex, int nextLevelIndex) {
  const AttractionController& attraction = *Attractions.at(size_t(attractionIndex));
  Filters parts;
  LoadParts(attraction.GetVisibleMeshFiltersAndRenderers(), parts);
  LoadParts(attraction.GetMeshFiltersAndRenderersForLevel(nextLevelIndex), parts);
  for (const auto& part : parts) part->Node().SetActive(true);
  ReleaseMeshes(attractionTargets_[size_t(attractionIndex)]);
}

void WorldController::DestroyCombinedMeshesForAttractions() {
  std::ranges::for_each(attractionTargets_, ReleaseMeshes);
}

void WorldController::DestroyCombinedMeshesForWorlds() { ReleaseMeshes(worldTargets_); }

// --- the cache ---

std::string WorldController::GetCachedMeshPath(int worldIndex, bool fullyBuilt, const std::string& materialName) {
  return CachePath(worldIndex, fullyBuilt, "_" + materialName + ".mesh");
}

// Another quality has other materials, and a file that was cut or lost another size: both change this text.
std::string WorldController::ListCachedMeshes(int worldIndex, bool fullyBuilt, bool withClouds) const {
  std::string list = withClouds ? "with clouds\n" : "without clouds\n";
  for (const auto& target : worldTargets_) {
    const int64_t size = engine::FileSize(GetCachedMeshPath(worldIndex, fullyBuilt, target->Name()));
    list += engine::Format("{0} {1}\n", target->Name(), size);
  }
  return list;
}

bool WorldController::TryUseCachedMeshes(int worldIndex, bool fullyBuilt, bool withClouds) {
  if (engine::ReadFile(MarkerPath(worldIndex, fullyBuilt)) != ListCachedMeshes(worldIndex, fullyBuilt, withClouds))
    return false;
  DestroyCombinedMeshesForWorlds();
  for (const auto& target : worldTargets_) {
    const std::string path = GetCachedMeshPath(worldIndex, fullyBuilt, target->Name());
    if (!engine::FileExists(path)) continue;  // no part has this material
    target->mesh = MeshCachingUtils::CreateMesh(path);
    if (!target->mesh) {
      BuilderHelper::TryDeleteCachedBuilderMeshes();
      return false;
    }
  }
  return true;
}

bool WorldController::CacheMeshes(int worldIndex, bool fullyBuilt, bool withClouds) const {
  const std::string marker = MarkerPath(worldIndex, fullyBuilt);
  engine::MakeFolders(BuilderConstants::MeshesCacheFolder());
  engine::DeleteFile(marker);
  for (const auto& target : worldTargets_) {
    const std::string path = GetCachedMeshPath(worldIndex, fullyBuilt, target->Name());
    if (!(target->mesh ? MeshCachingUtils::SaveMesh(*target->mesh, path) : engine::DeleteFile(path))) return false;
  }
  return engine::WriteFileSafely(marker, ListCachedMeshes(worldIndex, fullyBuilt, withClouds), engine::Old::Drop);
}

}  // namespace game
