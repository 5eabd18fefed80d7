#pragma once
#include <memory>
#include <string>

#include "engine/objects/object.h"
#include "runner/character/enums.h"

namespace engine {
class SceneObject;
}

namespace game {

class AnimationStateMachine;
class CharacterAddOnsController;
class CharacterAnimationEvents;
class CharacterAvatarManager;
class CharacterManager;
class CharacterSkinGroup;
class FCCharacterController;
class MainCharacterAnimationController;
enum class GadgetType : int;

// One loaded hero in one skin: his model, his copy of the state machine with the relay of its events, and the
// controller that drives it. The two scene objects end with it. The CharacterManager makes them.
class CharacterInstance : public engine::Object {
 public:
  CharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager);
  ~CharacterInstance() override;
  void Reset();
  void Destroy();  // his scene objects
  void AttachToMain();
  void OnUpdate(float deltaTime);
  void OnLateUpdate();

  void InstantiateRunnerEffects();  // those that he carries in runs
  void InstantiateKiteBuilder();    // and shows it
  void TryEnableGadgetColors(bool enable, GadgetType gadget);
  engine::SceneObject& GetTunnelControllerReference() const;
  CharacterAddOnsController& AddOns() const;

  engine::Ref<FCCharacterController> characterController;  // on his model
  std::unique_ptr<MainCharacterAnimationController> mainCharacterAnimationController;
  engine::Ref<AnimationStateMachine> animationStateMachine;
  engine::Ref<CharacterAnimationEvents> characterAnimationEvents;
  engine::Ref<CharacterAvatarManager> characterAvatarManager;  // of a model that is dressed from parts
  engine::Ref<CharacterSkinGroup> skinData;
  game::CharacterType CharacterType = game::CharacterType::None;
  bool IsActive = false;  // see CharacterManager::SetCharacterActive

 protected:
  // Without a model.
  CharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager, const std::string& animationSet);

 private:
  void Load();
  engine::Ref<CharacterManager> characterManager;
};

// The machine of a skate that moves along with a hero. It has no model, and whoever uses it gives it a target.
class SkateInstance : public CharacterInstance {
 public:
  SkateInstance(CharacterSkinGroup& skin, CharacterManager& manager) : CharacterInstance(skin, manager, "Skate") {}
};

// The machine of the selected hero while he is on a skate. It is silent: his own machine plays the sounds.
class SkateCharacterInstance : public CharacterInstance {
 public:
  SkateCharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager);
};

}  // namespace game
