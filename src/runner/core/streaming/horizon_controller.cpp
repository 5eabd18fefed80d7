/*
 * Builds the backdrops of all worlds once, hidden, and then shows the one whose world name the
 * current configuration carries. Init must come first, as it writes that name into each world's
 * configuration, where SetEnvironmentConfig looks for it. A world may have a special backdrop too,
 * which ToggleSpecialHorizont shows and a timed fade takes away again. OnUpdate carries the
 * backdrop along with camera and hero, drifts it sideways and drives the fade.
 */
#include "runner/core/streaming/horizon_controller.h"

#include "engine/drawing/material.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(HorizonController);

namespace {
constexpr float kHeight = 2.4f;
constexpr float kWidth = 100;  // of a backdrop that doesn't say
}  // namespace

// The same world may stand in several of these lists, and some may be unset: AddWorldHorizon skips
// null and names it already knows.
void HorizonController::Init(const UniverseData& universe, RunnerController& run) {
  runnerController = run;
  AddWorldHorizon(universe.MainWorld.Get());
  for (auto& world : universe.AllWorlds) AddWorldHorizon(world.Get());
  for (const GadgetWorldPair& pair : universe.GadgetWorlds) AddWorldHorizon(pair.worldData.Get());
  for (auto& world : universe.SideWorlds) AddWorldHorizon(world.Get());
  AddWorldHorizon(universe.FeverWorld.Get());
  AddWorldHorizon(universe.BossWorld.Get());
}

void HorizonController::AddWorldHorizon(WorldData* world) {
  if (!world) return;
  EnvironmentConfig& config = world->EnvironmentConfig;
  // Written before the search for duplicates, so a second world object of the same name also gets
  // the key to the backdrop already built.
  config.HorizonId = world->Name();
  for (const Horizon& known : Horizons)
    if (known.id == config.HorizonId) return;
  // shown_ points into this vector, and growth may move its elements. All horizons must therefore
  // be added before one is shown.
  Horizon& made = Horizons.emplace_back(Horizon{config.HorizonId, world, CreateHorizon(config.HorizonElements), {}});
  if (!config.SpecialHorizonElements.empty()) made.special = CreateHorizon(config.SpecialHorizonElements);
}

// Makes one child per element in the same order. Show pairs child i with element i, so an element
// must not be skipped here.
engine::SceneObject* HorizonController::CreateHorizon(const std::vector<HorizonElement>& elements) {
  engine::SceneObject& root = engine::NewObject("Horizon", &Node());
  root.SetActive(false);
  for (const HorizonElement& element : elements) engine::Instantiate(*element.HorizonPrefab, &root);
  return &root;
}

void HorizonController::Reset() { shown_ = nullptr; }

void HorizonController::SetEnvironmentConfig(const EnvironmentConfig& config) {
  const std::string& id = config.HorizonId;
  if (id.empty()) throw ArgumentError("Environment wasn't instantiated", "envConfig.HorizonId");
  // The same world again changes nothing, so its drift and a running fade go on. After Reset
  // shown_ is null and the backdrop is set up anew.
  if (shown_ && shown_->id == id) return;
  auto found = std::find_if(Horizons.begin(), Horizons.end(), [&](auto& horizon) { return horizon.id == id; });
  if (found == Horizons.end()) {
    throw InvalidOperationError("Trying to change active horizon to " + id + " but horizon isn't instantiated.");
  }
  // Hides both backdrops of every world, since the previous one may have been left with its
  // special part showing.
  for (Horizon& horizon : Horizons) {
    horizon.normal->SetActive(false);
    if (horizon.special) horizon.special->SetActive(false);
  }
  shown_ = &*found;
  // Ends a fade begun in the previous world, which would otherwise go on to act on the new one.
  SpecialHorizonFadeTimer = -1;
  Show(*found->normal, found->world->EnvironmentConfig.HorizonElements);
}

void HorizonController::Show(engine::SceneObject& root, const std::vector<HorizonElement>& elements) {
  ActiveHorizon = root;
  // Kept together with ActiveHorizon: SetTransparencyOfActiveHorizon takes the materials from this
  // list.
  elements_ = &elements;
  root.SetActive(true);
  bool low = Main::Instance().performanceManager->UseLowQuality();
  for (size_t i = 0; i < elements.size(); ++i) {
    engine::SceneObject& child = root.Child(i);
    // On low quality the costly elements are only switched off. Their children stay, so the
    // indexes still match.
    child.SetActive(!(elements[i].HighQuality && low));
    Vec3 place = child.LocalPosition();
    child.SetLocalPosition({place.x, elements[i].ElementOffset, place.z});
  }
  // Takes back the sideways drift, so each backdrop starts centred.
  root.SetLocalPose(Vec3(0), engine::kNoRotation, Vec3(1));
}

// --- the special one ---

bool HorizonController::CurrentWorldHasSpecialHorizon() const { return shown_ && shown_->special; }

// Needs a shown world, and for true one that has a special backdrop; CurrentWorldHasSpecialHorizon
// tells both.
void HorizonController::ToggleSpecialHorizont(bool isSpecial) {
  const EnvironmentConfig& config = shown_->world->EnvironmentConfig;
  if (!isSpecial) {
    ActiveHorizon->SetActive(false);
    return Show(*shown_->normal, config.HorizonElements);
  }
  // An inclusive special backdrop appears together with the normal one, any other takes its place.
  if (!config.IsSpecialHorizonInclusive) shown_->normal->SetActive(false);
  Show(*shown_->special, config.SpecialHorizonElements);
  // The last fade left the special materials at 0; without this the backdrop would come back
  // invisible.
  SetTransparencyOfActiveHorizon(1);
}

void HorizonController::StartFadingSpecialHorizon(float seconds) {
  // The normal backdrop must be visible beneath while the special one grows transparent.
  shown_->normal->SetActive(true);
  SpecialHorizonFadeTimer = fadeTime_ = seconds;
}

void HorizonController::SetTransparencyOfActiveHorizon(float alpha) {
  for (const HorizonElement& element : *elements_)
    if (element.SkyMaterial) element.SkyMaterial->SetFloat("_AlphaMult", alpha);
}

void HorizonController::TryToFadeSpecialHorizon(float deltaTime) {
  // Comparing with exactly -1 works because a timer that reaches 0 or less is set to -1 in the
  // same call.
  if (SpecialHorizonFadeTimer == -1) return;
  SpecialHorizonFadeTimer -= deltaTime;
  // With a fade of 2 seconds and 0.5 left, the alpha is 0.25.
  if (SpecialHorizonFadeTimer > 0) return SetTransparencyOfActiveHorizon(SpecialHorizonFadeTimer / fadeTime_);
  SpecialHorizonFadeTimer = -1;
  SetTransparencyOfActiveHorizon(0);
  ToggleSpecialHorizont(false);
}

// --- each frame ---

void HorizonController::OnUpdate(float deltaTime) {
  if (!ActiveHorizon) return;
  MoveHorizonHorizontally(deltaTime);
  float cameraX = Main::Instance().cameraFollowPlayer->Node().Position().x;
  // Follows the camera sideways and the hero forwards at a fixed height, so the drift is kept
  // apart, in the child's local position.
  Node().SetPosition({cameraX, kHeight, runnerController->characterPathKinematics->WorldSpacePosition.z});
  TryToFadeSpecialHorizon(deltaTime);
}

void HorizonController::MoveHorizonHorizontally(float deltaTime) {
  const CharacterPathKinematics& hero = *runnerController->characterPathKinematics;
  if (hero.GameOver || !hero.CanMove) return;
  const EnvironmentConfig& config = shown_->world->EnvironmentConfig;
  float speed = config.BackgroundPanSpeed;
  Vec3 place = ActiveHorizon->LocalPosition();
  // Scaled by the hero's speed, so the drift quickens and slows with the run.
  place.x += speed * deltaTime * hero.CurrentSpeed;
  if (config.TilableBackground) {  // its two halves are alike
    float width = config.WidestHorizonElementBounds ? config.WidestHorizonElementBounds->extents.x * 2 : kWidth;
    // With a width of 100, a drift to 26 jumps back to -24. The halves being alike, the jump by
    // half a width isn't seen.
    if (speed > 0 && place.x > width * 0.25f) place.x -= width * 0.5f;
    if (speed <= 0 && place.x < -width * 0.25f) place.x += width * 0.5f;
  }
  ActiveHorizon->SetLocalPosition(place);
}

}  // namespace game
