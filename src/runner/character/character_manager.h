#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "runner/character/lock.h"

namespace game {

class CharacterAnimaCustomizations;
class CharacterCustomizations;
class CharacterInstance;
class FCCharacterController;
class CharacterSkinGroup;
class MainCharacterAnimationController;
class SkateCharacterInstance;
class SkateInstance;
class SkinShowEffectCustomizations;

struct CharacterStateInfo {
  std::string CharacterId;
  DESCRIBE(CharacterId)
};

// Which character the player has selected, as it is stored.
struct CharacterState {
  std::vector<std::string> CharacterIdAtPosition;  // of all skin groups; what is stored of it isn't read back
  std::vector<CharacterStateInfo> CharacterList;
  std::string CurrentSelectCharacterId = "RZ_Vorod_Male_001";
  bool IsLoadCharacterId = false;
  DESCRIBE(CharacterIdAtPosition, CharacterList, CurrentSelectCharacterId, IsLoadCharacterId)

  const CharacterStateInfo* GetCharacterStateInfoByCharacterId(const std::string& id) const;  // null for none
};

// The playable hero outside and inside of runs: loads characters, keeps the selected one and remembers the choice. A
// character's id is that of its skin group, and the `model` of its item. Whoever shows the hero calls OnUpdate.
class CharacterManager : public engine::Component {
 public:
  static constexpr const char* PrefsCharacterManager = "Home.SelectedCharacter";

  CharacterManager();
  ~CharacterManager() override;
  void Describe(engine::Fields&) override;
  void Init();
  void LoadFromPrefs();  // a record that can't be used is replaced by a new one
  void SaveToPrefs() const;
  void OnUpdate(float deltaTime);
  void OnLateUpdate();

  // --- the selected one ---
  // An unknown id is logged, and changes nothing. A hero who is on his way keeps it: the next run, or the hub, calls
  // ReplaceSelectedCharacter.
  void SelectCharacter(const std::string& id, bool save);
  bool IsOnHisWay() const;  // out of the hub, or in a run
  Lockable LeavesHub{false};
  void ReplaceSelectedCharacter();  // by the one that was selected during the run, if any
  void LoadSavedSelectedCharacter() { LoadCharacterAndSetSelected(State.CurrentSelectCharacterId); }
  void LoadCharacterAndSetSelected(const std::string& id);  // the one before ends, unless that id was loaded already
  void SetCharacterSelected(const std::string& id);         // one that is loaded; the run's camera takes him
  void SetSelectedCharacterReference(const std::string& id);
  CharacterSkinGroup* GetSelectedCharacterSkinGroup() const;
  int GetAddScoreByCharacter(const std::string& /*id*/) const { return 0; }  // skins give no advantage

  // --- loaded ones ---
  // Active and reset. Forced, it is a second one of that id; look-ups go on finding the first.
  CharacterInstance& LoadCharacter(const std::string& id, bool force);
  CharacterInstance* GetCharacterInstance(const std::string& id) const;  // null when it isn't loaded
  bool IsCharacterLoaded(const std::string& id) const { return GetCharacterInstance(id) != nullptr; }
  void SetCharacterActive(CharacterInstance& character, bool active);
  void DeactivateCharacter(CharacterInstance& character) { SetCharacterActive(character, false); }
  static bool IsCharacterActive(const CharacterInstance& character);  // his model is shown
  void DestroyCharacter(CharacterInstance* character);

  // --- those that the caller owns, steps, and ends with Destroy ---
  std::unique_ptr<CharacterInstance> CreateCharacterInstance(const std::string& id);
  std::unique_ptr<CharacterInstance> InstantiateCharacterCopy(const std::string& id);  // in his first pose
  std::unique_ptr<SkateCharacterInstance> CreateSkateCharacterInstance(const std::string& id);
  std::unique_ptr<SkateInstance> CreateSkateInstance(const std::string& id);

  engine::Ref<CharacterCustomizations> characterCustomizations;
  engine::Ref<CharacterAnimaCustomizations> characterAnimaCustomizations;
  engine::Ref<SkinShowEffectCustomizations> skinShowEffectCustomizations;
  std::vector<std::unique_ptr<CharacterInstance>> LoadedCharacters;
  engine::Ref<CharacterInstance> SelectedCharacter;
  CharacterState State;

 private:
  CharacterSkinGroup& SkinGroup(const std::string& id) const;
  CharacterInstance& AddCharacter(const std::string& id);
  void StartNewState();
  void OnIdleAnimationChange(MainCharacterAnimationController& animation);

  std::array<float, 5> ChanceOfAnimationsForSelectedCharacter{};  // of his idle clips; they add up to 1
  std::array<float, 5> ChanceOfAnimationsForUnSelectedCharacter{};
};

CharacterManager& Characters();
CharacterInstance& Hero();              // the chosen one, who runs and stands in the hub
FCCharacterController* ChosenFigure();  // null as long as no hero is loaded

}  // namespace game
