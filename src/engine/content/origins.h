#pragma once
// Where in content an object is written. Only `check-content` has it remembered: some faults are found when the whole
// is there, and must name their line as well.
#include <string>
#include <string_view>

namespace engine {

class Json;
class Object;

void RememberOrigins();  // of all that is read from now on
void SetOrigin(const Object& object, const Json& written, const std::string& file);

// A fault of that object. It names the line of `word`, a member's name or a part of a text, when the object or the
// tree's file has it, else the object's own.
void ReportContent(const Object& object, std::string_view word, std::string_view place, std::string_view reason,
                   const std::string& treeFile = {});

}  // namespace engine
