#pragma once
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Material;
}

namespace game {

class RZAttractionController;
struct RZAttractionLevel;

// One hoop of the builder with its attractions. While it is the shown one it leads the mender through their shows.
class RZWorldController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;

  void SetWorldAttractionByWorldIndex(int worldIndex);  // spawns them as far as they are mended
  void ShowLevel(int worldIndex, int attractionIndex);  // spawns one anew, without a show
  void ClearCurrentWorldControllerPrefab();
  void RegisterAttractionsAction();  // it has become the shown one
  void UnREgisterAttractionsAction();
  // An attraction that the scene lacks has no show: it completes at once.
  void UpgradeAttractionByAttractionIndex(int worldIndex, int attractionIndex, int level,
                                          engine::Delegate<void()> completion);

  bool NotReadyForBuild = false;  // the builder covers it with the lock page

 private:
  void PlayCharacterIntroAnim(const RZAttractionLevel& level);
  void PlayCharacterBuildAnim(const RZAttractionLevel& level);
  void SetCharacterReturnCameraPos();

  std::vector<engine::Ref<RZAttractionController>> Attractions;
  engine::Ref<engine::Material> UnlockMat;
  engine::Vec3 CharacterPos{0};    // where the mender waits, outside of the picture
  engine::Vec3 WorldCamRotate{0};  // her angles while she glides
  bool UpdateCustomTime = false;   // it steps the run's clock and the characters
};

}  // namespace game
