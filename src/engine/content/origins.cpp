/*
 * Remembers in which file and line an object was written, so that a fault found after loading can
 * still name its line. SetOrigin fills a table by object id while content is read, but only once
 * RememberOrigins has been called. ReportContent looks the object up there and searches the parsed
 * documents for the word that the fault is about.
 */
#include "engine/content/origins.h"

#include <unordered_map>

#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "engine/objects/per_root.h"

namespace engine {

namespace {

struct Origin {
  std::string file;
  int line = 0;
};

struct Origins {
  bool areRemembered = false;
  std::unordered_map<uint32_t, Origin> byObject;
};
PerRoot<Origins> origins;

// 0 when nothing from that line on has the word.
int FindLine(const Json& value, std::string_view word, int from) {
  if (value.IsText() && value.Line() >= from && value.AsText().find(word) != std::string::npos) return value.Line();
  for (const auto& [name, member] : value.GetMembers()) {
    // A member that bears the word gives the line of its value; its contents are searched only
    // when that line comes before `from`.
    if (name == word && member.Line() >= from) return member.Line();
    if (const int line = FindLine(member, word, from)) return line;
  }
  for (const Json& item : value.GetItems())
    if (const int line = FindLine(item, word, from)) return line;
  return 0;
}

int FindLine(const std::string& file, std::string_view word, int from) {
  if (word.empty() || !file.ends_with(".json")) return 0;
  const Json* document = ContentDocument(file.substr(0, file.rfind('.')));
  return document ? FindLine(*document, word, from) : 0;
}

}  // namespace

void RememberOrigins() { origins->areRemembered = true; }

void SetOrigin(const Object& object, const Json& written, const std::string& file) {
  if (origins->areRemembered) origins->byObject[object.Id()] = {ContentFileOf(written, file), written.Line()};
}

void ReportContent(const Object& object, std::string_view word, std::string_view place, std::string_view reason,
                   const std::string& treeFile) {
  const auto known = origins->byObject.find(object.Id());
  if (known == origins->byObject.end()) {
    const auto* asset = dynamic_cast<const Asset*>(&object);
    const bool hasFile = treeFile.empty() && asset && !asset->Path().empty();
    return ReportContent(hasFile ? asset->Path() + ".json" : treeFile, 0, place, reason);
  }
  const auto& [file, line] = known->second;
  // A tree's file can override what an included file says, so it is searched first, and from its
  // start.
  if (const int inTree = FindLine(treeFile, word, 0)) return ReportContent(treeFile, inTree, place, reason);
  const int found = FindLine(file, word, line);
  ReportContent(file, found ? found : line, place, reason);
}

}  // namespace engine
