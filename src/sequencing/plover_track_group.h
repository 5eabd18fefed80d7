#pragma once
// How content writes the timeline of a PloverSequence. Frames count from 0, 30 a second unless "Fps" says otherwise.
//
//   "PloverSequence": {
//     "Fps": 50,
//     "Bookmarks": [
//       { "Name": "Show" }, { "At": 11, "Type": "Stop" },
//       { "Name": "Hide", "At": 12 }, { "At": 19, "Type": "Stop" } ],
//     "Tracks": [
//       { "On": "#Panel", "Member": "CanvasGroup.Alpha", "Events": [
//         { "For": 11, "From": 0, "To": 1 }, { "At": 12, "For": 7, "To": 0 } ] },
//       { "On": "#Sparks", "Member": "ParticleSystem.Play", "Events": [ { "At": 5 } ] },
//       { "Sounds": [ { "At": 5, "Sound": "@audio/burst" } ] } ] }
//
// A track drives one member of one object: a value that it animates or sets, or an operation that it calls. A play from
// a bookmark runs until the next one of type Stop or Pause, so every named stretch ends with one. An event is over when
// the frame after its last begins; a bookmark is the last thing that happens on its frame, so the next stretch begins a
// frame later. The sorted lists of events and bookmarks, and the duration when none is given, follow from this.
#include <memory>
#include <optional>

#include "engine/geometry/curve.h"
#include "engine/text/json.h"
#include "sequencing/plover_parameter.h"

namespace engine {
class Camera;
}
namespace game {
class AbstractAudioEventData;
}

namespace sequencing {

// For positions: a way between the two points that isn't straight, or that leads from one camera's view into another's.
struct AuthoredPath {
  bool bezier = false;                    // bent by the tangents
  bool turn = false;                      // the target looks along its way
  engine::Json startTangent, endTangent;  // written like the values of an event
  std::string startCamera, endCamera;     // parameters that hold them, in place of the track's
  float depth = 10;                       // where a point comes to lie in the other camera's view
  bool castStart = false;                 // the start is such a point, else the end
  void Describe(engine::Fields&);
};

// A value is written as it is, or in place of it: { "Between": [a, b] } drawn at each entry; { "Parameter": "Size" };
// { "Linked": true } for the same member of the track's linked object. Without one the target's own value at entry
// counts.
struct AuthoredEvent {
  int at = 0;
  int frames = 1;  // "For": how many frames it lasts
  bool enabled = true;
  std::vector<PloverCondition> when;

  // For members with a value: a tween, keyframe curves over 0 to 1, or one value that is set on the first frame.
  engine::Json from, to;
  std::vector<engine::Curve> curves;  // one for each component, or one for all
  bool current = false;               // the curves' first keys take the target's value at entry
  engine::Json set;
  EPloverEaseType ease = EPloverEaseType::Linear;
  std::optional<engine::Curve> easeCurve;
  double amplitude = 1, period = 1;  // of the ease
  int repeat = 1;
  // Every other cycle runs backwards. Without "Repeat" the only one does, and jumps to "To" on its last frame.
  bool mirror = false;
  std::vector<double> remap;  // the value is itself the progress between these two
  std::optional<AuthoredPath> path;
  bool interpolate = true;  // else it moves on once a frame of the timeline

  // How the value meets the target's. Only: the components to write, such as "a" of a colour or "xz" of a position.
  EPloverAnimationPropertyType blend = EPloverAnimationPropertyType::Set;
  std::optional<double> multiplier;
  engine::Json offset;
  std::string only;

  // For members that are called: once, or at every step while it lasts. A reference is written "@path" or "Linked".
  engine::Json args;
  bool everyStep = false;
  bool barrier = false;  // all values of its frame are applied before; in the first track alone

  std::string goTo;  // jumps to that bookmark, whatever the track drives
  int times = -1;    // so often, or always
  void Describe(engine::Fields&);
};

struct AuthoredSound {
  int at = 0;
  bool enabled = true;
  std::vector<PloverCondition> when;
  engine::Ref<game::AbstractAudioEventData> sound;
  float volume = 1, pitch = 1;
  void Describe(engine::Fields&);
};

struct PloverTrackGroup {
  engine::Ref<engine::SceneObject> on;    // the sequence's own object when it isn't given
  std::string member;                     // "Class.Member", see bound_members.h
  engine::Ref<engine::SceneObject> link;  // where linked values come from
  engine::Ref<engine::Camera> startCamera, endCamera;
  std::string actors;            // the actor-list parameter that names the targets
  std::string then;              // an operation that gets every value too
  std::string thenActors;        // the parameter that holds its targets
  bool thenOnly = false;         // the value isn't written itself
  int materialIndex = 0;         // for values of materials: which of a renderer's
  bool sharedMaterial = false;   // all who use the material change with it
  bool restoreMaterial = false;  // the object gets its earlier materials back when the event ends
  bool enabled = true;
  std::vector<PloverCondition> when;                   // for all of its events
  std::shared_ptr<std::vector<AuthoredEvent>> events;  // copies of a sequence share them
  std::shared_ptr<std::vector<AuthoredSound>> sounds;
  void Describe(engine::Fields&);
};

struct AuthoredBookmark {
  std::string name;
  int at = 0;
  EPloverBookmarkType type = EPloverBookmarkType::Ignore;
  std::vector<PloverCondition> when;
  void Describe(engine::Fields&);
};

}  // namespace sequencing
