#pragma once
// What the special event's screens have in common: how they show a task, and how they lead into its run.
#include <string>
#include <vector>

#include "engine/objects/object.h"

namespace engine {
class AudioClip;
class AudioSource;
class Image;
class SceneObject;
class Slider;
class Text;
}  // namespace engine

namespace game {

class BaseGameState;
struct GoalState;
struct SpecialEventMission;

namespace event_views {

void ShowIcon(engine::Image& icon, const SpecialEventMission& task);
void ShowDescription(engine::Text& text, const SpecialEventMission& task, int targetIndex);
// Each label gets the count at which its star is won; nothing when their numbers differ.
void ShowTargets(const std::vector<engine::Ref<engine::Text>>& labels, const SpecialEventMission& task);
std::string MissingText(const SpecialEventMission& task, int missing);  // empty when nothing is
void ShowPossibleRewards(engine::SceneObject& parent);                  // in place of its children
void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& nodes, int index);
void SetBar(engine::Slider& bar, float value);  // its handle shows only between the ends
void PlaySound(engine::AudioSource* source, engine::AudioClip* clip);

void ShowRunPanel(bool show);  // the task in the run's display, while that exists
void StartRun(BaseGameState& from, const GoalState& bar);

}  // namespace event_views

}  // namespace game
