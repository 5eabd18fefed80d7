#pragma once
// From the authored timeline of a sequence to its events.
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace sequencing {

class PloverEvent;
class PloverSequence;

// What is wrong with an authored sequence, and where: "Tracks[2].Events[0].To".
using SequenceFault = std::function<void(const std::string& place, const std::string& reason)>;

// Sorted by their first frames. What can't be built is left out, with a fault. Works on templates too.
std::vector<std::unique_ptr<PloverEvent>> BuildEvents(PloverSequence& sequence, const SequenceFault& fault = {});
// How long the timeline must be for everything on it.
int AuthoredFrameCount(const PloverSequence& sequence);

}  // namespace sequencing
