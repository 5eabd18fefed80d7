// What `check-content` asks of every sequence, and of those who play them.
#include "engine/content/origins.h"
#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "sequencing/plover_event.h"
#include "sequencing/plover_sequence.h"
#include "sequencing/plover_track_group.h"
#include "sequencing/sequence_builder.h"

namespace sequencing {

namespace {

using engine::Component;
using engine::SceneObject;

class SequenceCheck {
 public:
  SequenceCheck(const std::string& file, Component& component)
      : file_(file), component_(component), place_(component.Node().Path() + ": " + component.Class().Name()) {}

  void CheckSequence(PloverSequence& sequence) {
    auto fault = [this](const std::string& place, const std::string& reason) { Fault(reason, "." + place); };
    // Building is itself a check: whatever can't be built is reported through fault, and the
    // events then serve only to compare their first frames with the length.
    const std::vector<std::unique_ptr<PloverEvent>> events = BuildEvents(sequence, fault);
    if (sequence.FrameRate() < 1) Fault("the frame rate is above 0", ".Fps");
    if (sequence.Duration() <= 0) return Fault("a timeline without a length can't be played", ".Duration");
    const int frames = sequence.FrameCount();
    for (auto& event : events) {
      // With 60 frames the last first frame allowed is 59. Only the beginning is tested, not where
      // an event ends.
      if (event->m_StartFrame < frames) continue;
      Fault(engine::Format("the timeline ends before frame {0}, where something begins", event->m_StartFrame));
    }
    CheckStretches(sequence.Bookmarks());
    for (const PloverTrackGroup& track : sequence.TrackGroups()) CheckPlays(track, sequence);
  }

  // Names that the class says it will ask for: "Show" of any sequence it knows, "m_ShowSequence.Show" of that one.
  void CheckNeeds() {
    // Goes up through the bases, so a derived class also answers for what its bases need.
    for (const engine::ClassInfo* type = &component_.Class(); type; type = type->Base()) {
      for (const engine::Need& need : type->Needs()) {
        const bool bookmark = need.kind == engine::Bookmark;
        if (!bookmark && need.kind != engine::Parameter) continue;
        for (const std::string& name : need.names) {
          const size_t point = name.find('.');
          // Without a dot npos + 1 wraps to 0, so wanted becomes the whole name.
          // "m_ShowSequence.Show" splits into the field m_ShowSequence and the wanted Show.
          const std::string field = point == std::string::npos ? "" : name.substr(0, point),
                            wanted = name.substr(point + 1);
          const std::vector<PloverSequence*> known = KnownSequences(field);
          // One sequence that has the name is enough. With none known any_of gives false, so that
          // is reported too.
          const bool found = std::any_of(known.begin(), known.end(), [&](PloverSequence* sequence) {
            return bookmark ? sequence->BookmarkExists(wanted) : sequence->FindParameterIndexByName(wanted) >= 0;
          });
          if (!found)
            Fault("needs a sequence with the " + need.kind + " " + wanted, field.empty() ? field : "." + field);
        }
      }
    }
  }

 private:
  void Fault(const std::string& reason, const std::string& member = {}) {
    engine::ReportContent(component_, "", place_ + member, reason, file_);
  }

  // A play from a bookmark must not run on into what another one begins.
  void CheckStretches(const std::vector<AuthoredBookmark>& authored) {
    // Pointers to the authored entries, not copies, since the loop below tells bookmarks apart by
    // address.
    std::vector<const AuthoredBookmark*> bookmarks;
    for (const AuthoredBookmark& b : authored) bookmarks.push_back(&b);
    std::stable_sort(bookmarks.begin(), bookmarks.end(), [](auto* a, auto* b) { return a->at < b->at; });
    auto closes = [](const AuthoredBookmark& b) { return b.type != EPloverBookmarkType::Ignore; };
    for (size_t i = 0; i < bookmarks.size(); ++i) {
      const AuthoredBookmark& start = *bookmarks[i];
      if (start.name.empty()) continue;
      // Skips unnamed bookmarks of type Ignore, so the stretch ends at the next one that is named
      // or closes. Show at 0, an unnamed Ignore at 10 and a Stop at 20 is closed; with a named
      // Ignore at 20 instead it is a fault. With nothing after it, the bookmark's own type
      // decides.
      size_t end = i + 1;
      while (end < bookmarks.size() && !closes(*bookmarks[end]) && bookmarks[end]->name.empty()) ++end;
      const bool closed = end < bookmarks.size() ? closes(*bookmarks[end]) : closes(start);
      if (!closed)
        Fault("the stretch " + start.name + " needs a bookmark of type Stop or Pause at its end", ".Bookmarks");
      for (const AuthoredBookmark* other : bookmarks) {
        if (other == &start) continue;
        // The entries lie in one vector, so comparing addresses compares their authored order, and
        // a pair is reported once, at the later of the two.
        if (other->name == start.name && other < &start) Fault("there are two bookmarks " + start.name, ".Bookmarks");
        if (other->at == start.at && closes(*other)) {
          Fault("the stretch " + start.name + " is over at once: begin it a frame after the " +
                    engine::NameOf(other->type),
                ".Bookmarks");
        }
      }
    }
  }

  void CheckPlays(const PloverTrackGroup& track, PloverSequence& sequence) {
    if (track.member != "PloverSequence.Play" || !track.events) return;
    // Looks on the track's own object, or else on the sequence's. Where that has no sequence, the
    // names are left unchecked.
    auto* played = (track.on ? *track.on : sequence.Node()).Get<PloverSequence>();
    for (const AuthoredEvent& event : *track.events) {
      const std::string& bookmark = event.args[0].AsText();
      if (played && !played->BookmarkExists(bookmark))
        Fault(played->Node().Path() + " has no bookmark " + bookmark, ".Tracks");
    }
  }

  // Those in the component's fields, or in the one field; without any, those on its object and below.
  std::vector<PloverSequence*> KnownSequences(const std::string& only) {
    std::vector<PloverSequence*> found;
    auto add = [&](const engine::Type& type, void* at) {
      // Goes by the declared type, so a field declared as a base class is passed over even if it
      // holds a sequence.
      if (!type.target().IsA(engine::ClassOf<PloverSequence>())) return;
      if (auto* sequence = static_cast<PloverSequence*>(static_cast<engine::AnyRef*>(at)->Get()))
        found.push_back(sequence);
    };
    for (const engine::Field& field : component_.Class().Fields().fields) {
      if (!only.empty() && field.name != only) continue;
      // Offsets count from the engine::Object part, so the pointer is converted to that before it
      // becomes bytes.
      void* at = reinterpret_cast<char*>(static_cast<engine::Object*>(&component_)) + field.offset;
      const engine::Type& type = *field.type;
      if (type.kind == engine::TypeKind::Reference) add(type, at);
      if (type.kind != engine::TypeKind::List || type.item->kind != engine::TypeKind::Reference) continue;
      for (size_t i = 0; i < type.count(at); ++i) add(*type.item, type.at(at, i));
    }
    // A named field that holds nothing gives an empty list and not the sequences below, so
    // CheckNeeds reports that field.
    return found.empty() && only.empty() ? component_.Node().GetAllBelow<PloverSequence>() : found;
  }

  const std::string& file_;
  Component& component_;
  std::string place_;
};

void CheckSequences(const SceneObject& tree, const std::string& file) {
  for (Component* component : tree.GetAllBelow<Component>()) {
    SequenceCheck check(file, *component);
    if (component->Class().IsA(engine::ClassOf<PloverSequence>()))
      check.CheckSequence(static_cast<PloverSequence&>(*component));
    check.CheckNeeds();
  }
}

// Exists for its initialiser, which registers CheckSequences as the program starts; the value
// itself is not read.
[[maybe_unused]] const bool checksSequences = [] {
  engine::AddContentCheck(CheckSequences);
  return true;
}();

}  // namespace

}  // namespace sequencing
