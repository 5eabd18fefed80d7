/*
 * Advances the running players in the world's Clips step, then makes the event calls that fell
 * due. Due events are collected first and hold references, since a call can remove a player or
 * destroy its node.
 */
#include "engine/clips/clip_system.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"

namespace engine {

ClipSystem::ClipSystem() {
  World::Instance().AddStep(World::Step::Clips, [this] { Update(); });
}

void ClipSystem::Update() {
  for (ClipAnimation* player : players_) player->Advance(Time::Delta());
  // Only now, for they may do anything, to players too.
  for (size_t i = 0; i < due_.size(); ++i) Call(DueEvent(due_[i]));
  due_.clear();
}

void ClipSystem::FindEvents(ClipAnimation& player, AnimationClip& clip, float from, float to) {
  for (size_t i = 0; i < clip.events.size(); ++i) {
    // With the end left out, an event at 0.4 is found by 0.4 to 0.6, not also by 0.2 to 0.4.
    if (clip.events[i].Time >= from && clip.events[i].Time < to) due_.push_back({player, clip, i});
  }
}

void ClipSystem::Call(const DueEvent& due) {
  if (!due.player) return;
  Ref<SceneObject> node = due.player->Node();
  for (size_t i = 0; node && due.clip && i < node->Components().size(); ++i) {
    Component& component = *node->Components()[i];
    const ClipCall& event = due.clip->events[due.number];
    // One component's exception doesn't keep the others from the event.
    try {
      event.Invoke(component);
    } catch (const std::exception& error) {
      LogException(error, "the event " + event.Call + " of a clip");
    }
  }
}

}  // namespace engine
