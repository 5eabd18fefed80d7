// What sequences reach of the engine and of other sequences. The game's own classes bind theirs beside themselves.
#include "engine/clips/state_player.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/ribbon.h"
#include "engine/interface/canvas.h"
#include "engine/interface/effects.h"
#include "engine/interface/image.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"

namespace sequencing {

namespace {

using engine::SceneObject;

// These wrappers take the target by reference as their first parameter; what follows it are the
// arguments of the call.
void CompareTag(engine::Component& component, const std::string& tag) { (void)(component.Node().tag == tag); }
void PlayParticles(engine::ParticleSystem& particles) { particles.Play(); }
void StopParticles(engine::ParticleSystem& particles) { particles.Stop(); }
void ClearParticles(engine::ParticleSystem& particles) { particles.Clear(); }
// Play is overloaded, and a bookmark's name picks this version. With a wrapper for each version, a
// plain function can be bound without a cast to one of the signatures.
void PlayBookmark(PloverSequence& sequence, const std::string& bookmarkName, bool instant) {
  sequence.Play(bookmarkName, instant);
}
// Two bools pick the other version of Play, which takes the fromStart flag in place of a bookmark.
void PlayFrom(PloverSequence& sequence, bool fromStart, bool instant) { sequence.Play(fromStart, instant); }

void PlayState(engine::StatePlayer& player, const std::string& state) { player.Play(state); }
void SetBool(engine::StatePlayer& player, const std::string& name, bool value) { player.SetBool(name, value); }
void CrossFade(engine::ClipAnimation& player, const std::string& clip) { player.CrossFade(clip); }

// Keys of members that stored sequences already name.
constexpr uint64_t kLocalPosition = 17890732708694817339u;
// Belongs to Play of particle systems alone; the members of that name on state players and
// sequences are bound separately.
constexpr uint64_t kPlayParticles = 7835994525980598727u;
// Goes with the trail's whole color field, not with StartColor.
constexpr uint64_t kTrailGradient = 2797528301340009561u;
constexpr uint64_t kPlayBookmark = 17897078767065309686u;

BIND_MEMBERS(engine::Object).Call<&engine::Object::ToText>("ToText");
// Property pairs a getter with a setter, so a write passes through the setter. Field points
// straight at a data member, with no accessor in between. The bound name may differ from the C++
// one, as Static does from isStatic.
BIND_MEMBERS(SceneObject)
    .Property<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>("LocalPosition", kLocalPosition)
    .Property<&SceneObject::LocalEuler, &SceneObject::SetLocalEuler>("LocalEuler")
    .Property<&SceneObject::LocalRotation, &SceneObject::SetLocalRotation>("LocalRotation")
    .Property<&SceneObject::LocalScale, &SceneObject::SetLocalScale>("LocalScale")
    .Property<&SceneObject::Position, &SceneObject::SetPosition>("Position")
    .Property<&SceneObject::Euler, &SceneObject::SetEuler>("Euler")
    .Property<&SceneObject::Rotation, &SceneObject::SetRotation>("Rotation")
    .Field<&SceneObject::isStatic>("Static")
    .Field<&SceneObject::layer>("Layer")
    .Call<&SceneObject::SetActive>("SetActive");
BIND_MEMBERS(engine::Component)
    .Property<&engine::Component::Enabled, &engine::Component::SetEnabled>("Enabled")
    .Call<&CompareTag>("CompareTag");
BIND_MEMBERS(engine::Camera).Field<&engine::Camera::fieldOfView>("FieldOfView");

BIND_MEMBERS(engine::ParticleSystem)
    .Call<&PlayParticles>("Play", kPlayParticles)
    .Call<&StopParticles>("Stop")
    .Call<&ClearParticles>("Clear");
// Color and StartColor reach the trail in different ways: the first is the field itself, the
// second passes through accessors.
BIND_MEMBERS(engine::TrailRenderer)
    .Field<&engine::TrailRenderer::time>("Time")
    .Field<&engine::TrailRenderer::color>("Color", kTrailGradient)
    .Property<&engine::TrailRenderer::StartColor, &engine::TrailRenderer::SetStartColor>("StartColor")
    .Field<&engine::TrailRenderer::emitting>("Emitting");

BIND_MEMBERS(engine::StatePlayer).Call<&PlayState>("Play").Call<&SetBool>("SetBool");
// A sequence can give only the clip's name; the wrapper passes nothing else on.
BIND_MEMBERS(engine::ClipAnimation).Call<&CrossFade>("CrossFade");

BIND_MEMBERS(engine::UiRect)
    .Property<&engine::UiRect::AnchoredPosition, &engine::UiRect::SetAnchoredPosition>("AnchoredPosition")
    .Property<&engine::UiRect::SizeDelta, &engine::UiRect::SetSizeDelta>("SizeDelta");
BIND_MEMBERS(engine::CanvasGroup).Property<&engine::CanvasGroup::Alpha, &engine::CanvasGroup::SetAlpha>("Alpha");
BIND_MEMBERS(engine::Graphic).Property<&engine::Graphic::GetColor, &engine::Graphic::SetColor>("Color");
BIND_MEMBERS(engine::Image).Property<&engine::Image::FillAmount, &engine::Image::SetFillAmount>("FillAmount");
BIND_MEMBERS(engine::Shadow).Property<&engine::Shadow::EffectColor, &engine::Shadow::SetEffectColor>("EffectColor");

// Lets one sequence start another. The two versions of Play need two names here, and only the one
// that takes a bookmark has a fixed key.
BIND_MEMBERS(PloverSequence).Call<&PlayBookmark>("Play", kPlayBookmark).Call<&PlayFrom>("PlayFrom");

}  // namespace

}  // namespace sequencing
