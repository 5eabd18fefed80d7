#include "home/gallery_builder/animations_helper.h"

#include "foundation/logging/assert.h"
#include "foundation/util/resources_cache.h"

namespace game {

using ClipCache = ResourcesCache<engine::AnimationClip>;

std::string AnimClipDataObj::ToText() const {
  return engine::Format("[AnimClipDataObj ClipIndex={0} IsVisible={1} name={2}]", ClipIndex, IsVisible,
                        NameSource ? NameSource->Name() : "");
}

AnimClipDataObj AnimationsHelper::GetAnimClipData(engine::SceneObject* animClipTransform) {
  if (!animClipTransform) return {};
  const engine::Vec3 scale = animClipTransform->LocalScale();
  return {animClipTransform, std::max(engine::RoundToInt(scale.x), 0) - 1, engine::RoundToInt(scale.y) == 1};
}

void AnimationsHelper::SampleLastFrame(engine::ClipAnimation* animation) {
  engine::ClipState* state = animation ? animation->State(animation->defaultClip) : nullptr;
  Assert::IsTrue(state != nullptr, "Animation component is null or there is no clip assigned to it.");
  state->SetNormalizedTime(1);
  animation->Sample();
}

bool LoadedClip::Load(engine::ClipAnimation& player, std::string_view path) {
  Release();
  const auto* resource = ClipCache::Load(path);
  if (!resource) return false;
  player_ = player;
  clip_ = resource->Ref;
  player.defaultClip = player.AddClip(*clip_).Name();
  return true;
}

void LoadedClip::Release() {
  if (*this) {
    player_->RemoveClip(clip_->Name());
    if (player_->defaultClip == clip_->Name()) player_->defaultClip.clear();
  }
  if (clip_) ClipCache::Unload(clip_.Get());
  *this = {};
}

}  // namespace game
