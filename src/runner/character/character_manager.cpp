/*
 * Keeps the choice of hero in the prefs, owns the loaded heroes and steps those whose model is
 * running. Init reads the stored state first and then loads the hero it names. A new choice goes
 * into State at once, but the hero on screen is replaced only when he isn't on his way into a run,
 * so State and SelectedCharacter can differ for a while. SelectedCharacter points to an entry of
 * LoadedCharacters, while copies and skates belong to whoever asked for them.
 */
#include "runner/character/character_manager.h"

#include "animation/animation_state_machine.h"
#include "characters/skins/character_customizations.h"
#include "data/config/item_tables.h"
#include "engine/content/fields_json.h"
#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/effects/character_base_fvx_config.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterManager);

namespace {

constexpr const char* Tag = "CharacterManager";
constexpr int kFirstSkinRow = 4;  // the row of RoleInitial that names the first skin

// Keeps the order of the skin groups, which becomes the order of positions in the state.
std::vector<std::string> IdsOf(const CharacterCustomizations& customizations) {
  std::vector<std::string> ids;
  for (auto& group : customizations.CharacterSkinGroups) ids.push_back(group->Id);
  return ids;
}

// Gives nothing for text that doesn't parse, for JSON that is no object and for a record that
// can't be read; the caller then starts anew. Only JSON errors are caught here.
std::optional<CharacterState> ReadState(const std::string& text) {
  try {
    const engine::Json json = engine::Json::Parse(text);
    if (CharacterState state; json.IsObject() && engine::ReadRecord(json, state)) return state;
  } catch (const engine::JsonError&) {
  }
  return std::nullopt;
}

}  // namespace

// The pointer leads into CharacterList and holds only until that list changes; null means that the
// id isn't in it.
const CharacterStateInfo* CharacterState::GetCharacterStateInfoByCharacterId(const std::string& id) const {
  const auto found = std::ranges::find(CharacterList, id, &CharacterStateInfo::CharacterId);
  return found == CharacterList.end() ? nullptr : &*found;
}

CharacterManager::CharacterManager() = default;
CharacterManager::~CharacterManager() = default;

void CharacterManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("CharacterCustomizations", characterCustomizations)("CharacterAnimaCustomizations", characterAnimaCustomizations);
  f("SkinShowEffectCustomizations", skinShowEffectCustomizations);
  f("ChanceOfAnimationsForSelectedCharacter", ChanceOfAnimationsForSelectedCharacter);
  f("ChanceOfAnimationsForUnSelectedCharacter", ChanceOfAnimationsForUnSelectedCharacter);
}

void CharacterManager::Init() {
  LoadFromPrefs();
  LoadSavedSelectedCharacter();
}

// --- the stored choice ---

void CharacterManager::LoadFromPrefs() {
  const std::string text = UserPrefs::GetString(PrefsCharacterManager);
  if (text.empty()) return StartNewState();
  std::optional<CharacterState> stored = ReadState(text);
  // A stored choice whose skin is no longer among the customizations counts as unusable too, and
  // then the whole state is replaced, not just the choice.
  if (!stored || !characterCustomizations->GetSkinGroupBySkinId(stored->CurrentSelectCharacterId)) {
    BlLog::WarnT(Tag, "The stored character can't be used and is replaced: {0}", text);
    return StartNewState();
  }
  State = std::move(*stored);
  // The stored positions are overwritten with the present skin groups, so added, removed or
  // reordered skins show up without a new state.
  State.CharacterIdAtPosition = IdsOf(*characterCustomizations);
  if (State.CharacterList.empty()) State.IsLoadCharacterId = false;
}

void CharacterManager::StartNewState() {
  State = {};
  State.CharacterIdAtPosition = IdsOf(*characterCustomizations);
  for (const std::string& id : State.CharacterIdAtPosition) State.CharacterList.push_back({id});
  const RoleInitial* first = RoleInitialMgr::Find(kFirstSkinRow);
  // The first skin must be in the row, in the skin table and in the item table. If one of them
  // lacks it, item is null and the choice keeps the default of a fresh state.
  const GameItemsData* item =
      first && skin_configMgr::Find(first->itemId) ? GameItemsDataMgr::Find(first->itemId) : nullptr;
  // The item's model is used as the skin id, so it has to name a skin group.
  if (item && characterCustomizations->GetSkinGroupBySkinId(item->model)) State.CurrentSelectCharacterId = item->model;
  SaveToPrefs();
}

void CharacterManager::SaveToPrefs() const { UserPrefs::SetString(PrefsCharacterManager, engine::RecordText(State)); }

// --- the selected one ---

void CharacterManager::SelectCharacter(const std::string& id, bool save) {
  if (!SelectedCharacter || State.CurrentSelectCharacterId == id) return;  // before Init there is nobody to replace
  if (!characterCustomizations->GetSkinGroupBySkinId(id)) return BlLog::WarnT(Tag, "There is no character {0}", id);
  State.CurrentSelectCharacterId = id;
  // On his way only State changes, and ReplaceSelectedCharacter has to be called later. Say A is
  // on screen and B is chosen, then A again: State goes to B and back to A, and the later call
  // finds nothing to replace.
  if (!IsOnHisWay()) ReplaceSelectedCharacter();
  if (save) SaveToPrefs();
}

bool CharacterManager::IsOnHisWay() const {
  const auto& view = Main::Instance().rtCharacterMgr;
  // Either sign is enough: the flag set when he leaves the hub, or the game state of the view, if
  // there is a view.
  return LeavesHub || (view && view->GetGameState());
}

void CharacterManager::ReplaceSelectedCharacter() {
  if (!SelectedCharacter || SelectedCharacter->skinData->Id == State.CurrentSelectCharacterId) return;
  // All that is needed of the old model is read before the new one is loaded, for loading can
  // destroy the old one. The reference must not be used after that.
  const engine::SceneObject& before = SelectedCharacter->characterController->Node();
  const engine::Ref<engine::SceneObject> place = before.Parent();
  const engine::Vec3 position = before.LocalPosition(), scale = before.LocalScale();
  const engine::Quat rotation = before.LocalRotation();
  const bool isShown = before.ActiveSelf();  // the town hides him
  LoadSavedSelectedCharacter();
  Main& root = Main::Instance();
  if (!root.rtCharacterMgr) return;
  root.rtCharacterMgr->Init();
  SelectedCharacter->characterController->SetCharacterActive(isShown);
  // In the hub ShowRufoInfo takes over from here, so the old place is given only to a hero shown
  // elsewhere.
  if (root.ShowUItype == ShowUIType::main) return root.rtCharacterMgr->ShowRufoInfo(ShowUIType::main);  // the hub
  engine::SceneObject& now = SelectedCharacter->characterController->Node();
  // The parent comes first, because the pose set next is relative to it.
  now.SetParent(place.Get(), false);
  now.SetLocalPose(position, rotation, scale);
}

void CharacterManager::LoadCharacterAndSetSelected(const std::string& id) {
  if (SelectedCharacter) {
    if (SelectedCharacter->skinData->Id == id) return;
    DeactivateCharacter(*SelectedCharacter);
  }
  if (!IsCharacterLoaded(id)) {
    // The old hero goes before the new one is loaded, so the two needn't be in memory together. If
    // the new one is loaded already, the old one stays in the list, inactive. On the first call
    // there is nobody and nothing happens.
    DestroyCharacter(SelectedCharacter.Get());
    AddCharacter(id);
  }
  SetCharacterSelected(id);

  FCCharacterController& model = *SelectedCharacter->characterController;
  // Only the first item with this model sets the effect; the break passes over further items that
  // share it.
  for (const GameItemsData& item : GameItemsDataMgr::List()) {
    if (item.model != id) continue;
    model.ChangeEffect(item.Id);
    break;
  }
  for (const FVXInfo& effect : skinShowEffectCustomizations->GetSkinShowEffectFVXInfoByCharacterId(id))
    model.baseEffectConfig->AddBaseEffectDic(effect);
}

// The id must belong to a loaded character, for the reference is null otherwise and the camera
// code below uses it unchecked. Without a camera only the reference is set.
void CharacterManager::SetCharacterSelected(const std::string& id) {
  SetSelectedCharacterReference(id);
  auto& camera = Main::Instance().cameraFollowPlayer;
  if (!camera) return;
  FCCharacterController& model = *SelectedCharacter->characterController;
  camera->SetCharacter(model.BodyJoint.Get(), model.AnimationCameraTransform.Get(),
                       model.AnimationCameraAttribute.Get());
  camera->SetTunnel(SelectedCharacter->GetTunnelControllerReference(),
                    MainCharacterAnimationController::GetRightCharacterIndex(SelectedCharacter->CharacterType),
                    GetSelectedCharacterSkinGroup(), &model);
}

void CharacterManager::SetSelectedCharacterReference(const std::string& id) {
  SelectedCharacter = GetCharacterInstance(id);
}

CharacterSkinGroup* CharacterManager::GetSelectedCharacterSkinGroup() const {
  return characterCustomizations->GetSkinGroupBySkinData(*SelectedCharacter->skinData);
}

// --- loaded ones ---

CharacterSkinGroup& CharacterManager::SkinGroup(const std::string& id) const {
  // An unknown id is stopped by the assertion here, before an instance is built from a missing
  // group.
  CharacterSkinGroup* group = characterCustomizations->GetSkinGroupBySkinId(id);
  Assert::NotNull(group, "id", "There is no character {0}", id);
  return *group;
}

std::unique_ptr<CharacterInstance> CharacterManager::CreateCharacterInstance(const std::string& id) {
  return std::make_unique<CharacterInstance>(SkinGroup(id), *this);
}

// The copy isn't entered in LoadedCharacters, so OnUpdate here doesn't step it and its caller owns
// it. The machine gets one step of zero time before it is handed over.
std::unique_ptr<CharacterInstance> CharacterManager::InstantiateCharacterCopy(const std::string& id) {
  auto copy = CreateCharacterInstance(id);
  copy->animationStateMachine->CustomUpdate(0);
  return copy;
}

std::unique_ptr<SkateCharacterInstance> CharacterManager::CreateSkateCharacterInstance(const std::string& id) {
  return std::make_unique<SkateCharacterInstance>(SkinGroup(id), *this);
}

std::unique_ptr<SkateInstance> CharacterManager::CreateSkateInstance(const std::string& id) {
  return std::make_unique<SkateInstance>(SkinGroup(id), *this);
}

CharacterInstance& CharacterManager::AddCharacter(const std::string& id) {
  // The list holds pointers, so the reference stays good when the list grows. It ends with
  // DestroyCharacter.
  CharacterInstance& character = *LoadedCharacters.emplace_back(CreateCharacterInstance(id));
  SetCharacterActive(character, true);
  return character;
}

CharacterInstance& CharacterManager::LoadCharacter(const std::string& id, bool force) {
  // With force a second instance of the same id is added. The caller gets the new one, but
  // GetCharacterInstance goes on finding the earlier one, as it returns the first match.
  CharacterInstance* loaded = force ? nullptr : GetCharacterInstance(id);
  if (!loaded) return AddCharacter(id);
  SetCharacterActive(*loaded, true);
  loaded->Reset();
  return *loaded;
}

CharacterInstance* CharacterManager::GetCharacterInstance(const std::string& id) const {
  for (auto& character : LoadedCharacters)
    if (character->skinData->Id == id) return character.get();
  return nullptr;
}

void CharacterManager::SetCharacterActive(CharacterInstance& character, bool active) {
  // A call that changes nothing ends here, so the idle handler isn't added twice. A new instance
  // starts inactive, and its first activation therefore runs through.
  if (std::exchange(character.IsActive, active) == active) return;
  engine::SceneObject& machine = character.animationStateMachine->Node();
  auto& model = character.characterController;
  auto& idleChange = character.characterAnimationEvents->OnIdleAnimationChange;
  if (model) model->SetCharacterActive(active);
  machine.SetActive(active);
  if (active) return idleChange.Add(this, &CharacterManager::OnIdleAnimationChange);
  // Inactive nodes are kept under the manager. Activation doesn't move them back; that takes
  // AttachToMain for the model or a new parent from the caller.
  if (model) model->Node().SetParent(&Node());
  machine.SetParent(&Node());
  idleChange.Remove(this, &CharacterManager::OnIdleAnimationChange);
}

bool CharacterManager::IsCharacterActive(const CharacterInstance& character) {
  // Asks the model, not the IsActive flag, so an instance without a model doesn't count as active.
  return character.characterController && character.characterController->Running();
}

void CharacterManager::DestroyCharacter(CharacterInstance* character) {
  if (!character) return;
  // The scene objects go first, for erasing the entry deletes the instance. The caller's pointer
  // is dead afterwards.
  character->Destroy();
  std::erase_if(LoadedCharacters, [character](auto& loaded) { return loaded.get() == character; });
}

// --- each frame ---

void CharacterManager::OnUpdate(float deltaTime) {
  // The index and the size read anew survive a list that grows meanwhile; a hero added in this
  // loop gets his turn in the same frame if he is running.
  for (size_t i = 0; i < LoadedCharacters.size(); ++i)  // the events of his clips may load another one
    if (IsCharacterActive(*LoadedCharacters[i])) LoadedCharacters[i]->OnUpdate(deltaTime);
}

void CharacterManager::OnLateUpdate() {
  // This loop holds iterators, so nothing called from it may add to or remove from the list.
  for (auto& character : LoadedCharacters)
    if (IsCharacterActive(*character)) character->OnLateUpdate();
}

void CharacterManager::OnIdleAnimationChange(MainCharacterAnimationController& animation) {
  const bool selected = SelectedCharacter && SelectedCharacter->mainCharacterAnimationController.get() == &animation;
  const auto& chances = selected ? ChanceOfAnimationsForSelectedCharacter : ChanceOfAnimationsForUnSelectedCharacter;
  float drawn = engine::Random::Shared().Range(0.0f, 1.0f);
  // Walks through the chances and takes each from the drawn number. With 0.5 and 0.3, a draw of
  // 0.6 leaves 0.1 after the first, which is below 0.3, so index 1 is picked. A draw of 0.9 passes
  // both, and the picker is left as it was.
  for (size_t i = 0; i < chances.size(); ++i) {
    if (drawn < chances[i]) return animation.SetParameterIdleAnimationPicker(int(i));
    drawn -= chances[i];
  }
}

CharacterManager& Characters() { return *Main::Instance().characterManager; }
// Only for use once somebody is selected, as nothing is checked here; ChosenFigure gives null in
// that case.
CharacterInstance& Hero() { return *Characters().SelectedCharacter; }

FCCharacterController* ChosenFigure() {
  const auto& character = Characters().SelectedCharacter;
  return character ? character->characterController.Get() : nullptr;
}

}  // namespace game
