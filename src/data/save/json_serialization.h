#pragma once
#include <string>

#include "engine/text/json.h"

namespace game {

// Collects JSON objects and writes them into a file as one list, for whoever wants to study them later. Unused in this
// edition.
class JsonSerialization {
 public:
  void SetSavePath(std::string path) { path_ = std::move(path); }
  void SetType(std::string type) { Type = std::move(type); }  // begins the file's name when no path is set
  void Add(engine::Json object) { JSONArray.push_back(std::move(object)); }

  std::string SavePath() const;  // unless one is set: in "logs", named by the type and the local time
  bool Save() const;             // false when the disk refused, or when the file exists: it is never replaced

 private:
  engine::Json::Items JSONArray;
  std::string path_;
  std::string Type = "Par";
};

}  // namespace game
