/*
 * Names a log file and writes the collected JSON objects into it as one list.
 */
#include "data/save/json_serialization.h"

#include "engine/platform/date_time.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"

namespace game {

std::string JsonSerialization::SavePath() const {
  if (!path_.empty()) return path_;
  return engine::Format("{0}/logs/{1}{2:yyyy-MM-dd-HH-mm-ss}.json", engine::AppFolders().persistent, Type,
                        engine::DateTime::Now());
}

bool JsonSerialization::Save() const {
  // The name holds the current second, so it is made once for both the test and the write.
  const std::string path = SavePath();
  return !engine::FileExists(path) && engine::WriteFileSafely(path, engine::Json(JSONArray).Write());
}

}  // namespace game
