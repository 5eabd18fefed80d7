/*
 * Ties each key that content may write in a sequence to the field that holds it, by handing both
 * to engine::Fields. The descriptions nest as the content does: a track holds events and sounds,
 * and an event may hold a path. The keys are part of the content's format, so renaming one here
 * cuts off the content that uses it.
 */
#include "sequencing/plover_track_group.h"

#include "audio/audio_event_data.h"
#include "engine/content/describe.h"
#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"

namespace sequencing {

void AuthoredPath::Describe(engine::Fields& f) {
  f("Bezier", bezier)("Turn", turn)("StartTangent", startTangent)("EndTangent", endTangent);
  f("StartCamera", startCamera)("EndCamera", endCamera)("Depth", depth)("CastStart", castStart);
}

void AuthoredEvent::Describe(engine::Fields& f) {
  // "For" is the one key in these lists whose field has another name, as `for` is a keyword of
  // C++.
  f("At", at)("For", frames)("Enabled", enabled)("When", when);
  f("From", from)("To", to)("Curves", curves)("Current", current)("Set", set)("Ease", ease)("EaseCurve", easeCurve);
  f("Amplitude", amplitude)("Period", period)("Repeat", repeat)("Mirror", mirror)("Remap", remap)("Path", path);
  f("Interpolate", interpolate)("Blend", blend)("Multiplier", multiplier)("Offset", offset)("Only", only);
  f("Args", args)("EveryStep", everyStep)("Barrier", barrier)("GoTo", goTo)("Times", times);
}

void PloverTrackGroup::Describe(engine::Fields& f) {
  f("On", on)("Member", member)("Link", link)("StartCamera", startCamera)("EndCamera", endCamera)("Actors", actors);
  f("Then", then)("ThenActors", thenActors)("ThenOnly", thenOnly);
  f("MaterialIndex", materialIndex)("SharedMaterial", sharedMaterial)("RestoreMaterial", restoreMaterial);
  f("Enabled", enabled)("When", when)("Events", events)("Sounds", sounds);
}

void AuthoredSound::Describe(engine::Fields& f) {
  f("At", at)("Enabled", enabled)("When", when)("Sound", sound)("Volume", volume)("Pitch", pitch);
}

void AuthoredBookmark::Describe(engine::Fields& f) { f("Name", name)("At", at)("Type", type)("When", when); }

}  // namespace sequencing
