#pragma once
#include "shell/states/scene_controller.h"
#include "shell/states/ui_controller.h"

namespace game {

class CharacterInstance;
class CharacterSelectionUIController;

// The room of the character selection: one hero on the main portal, his friends on those beside it. All of them are
// copies that end with the room; the selected hero himself waits out of sight.
class CharacterSelectionController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void Init(CharacterSelectionUIController& screen);
  CharacterInstance& PreviewedCharacter() const;

  // The hero on that side portal and the one on the main portal change places. Answers the first; null for none.
  const CharacterInstance* SwitchWithPortal(int portal);
  void PreviewSkin(int index, bool force);  // a new copy takes the main portal
  void PlayToHub();

  // --- Called by its sequences. ---
  void PlayTeleportOfMainCharacter(bool into);
  void PlayTeleportOfSideCharacter(bool into);
  void SwitchPositionsOfCharacters();
  void PlayHighlightAnimationOfSwitchedCharacter();
  void EnableCharacterScreenUi(bool enable);
  void DestroyCharacters(bool all);  // else the one on the main portal stays

  bool SwitchingCharacterAnimationPlaying = false;
  int PreviewSelectedSkinIndex = 0;

 private:
  void SetCharacter(CharacterInstance& character, size_t portal);
  void Spawn(const std::string& characterId, size_t portal);

  engine::Ref<engine::SceneObject> HubPortalPosition;
  std::vector<engine::Ref<engine::SceneObject>> Portals;  // the main one first
  engine::Ref<sequencing::PloverSequence> TeleportCharacters, CharacterScreenTransitionPloverSequence;

  engine::Ref<CharacterSelectionUIController> screen_;
  std::vector<engine::Ref<CharacterInstance>> PreviewOtherSpawnedCharacterInstances;  // by portal
  engine::Ref<CharacterInstance> fromMain_, fromSide_;                                // while they change places
  size_t TeleportToIndexOfTeleport = 0;
};

}  // namespace game
