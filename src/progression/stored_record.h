#pragma once
#include <string>

#include "engine/content/fields_json.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

// False, with the record untouched, when the text is no JSON object of that form.
template <class Record>
bool ReadRecordText(const std::string& text, Record& record) {
  try {
    const engine::Json json = engine::Json::Parse(text);
    Record read;
    if (!json.IsObject() || !engine::ReadRecord(json, read)) return false;
    record = std::move(read);
    return true;
  } catch (const engine::JsonError&) {
    return false;
  }
}

// Reads a record that is kept as JSON text under a key. False, with the record untouched, when there is none, or after
// an error line when the text is no such record or `isSound` refuses it.
template <class Record, class Check>
bool LoadStoredRecord(const char* key, Record& record, Check isSound) {
  const std::string text = UserPrefs::GetString(key);
  if (text.empty()) return false;
  if (Record read; ReadRecordText(text, read) && isSound(read)) {
    record = std::move(read);
    return true;
  }
  BlLog::ErrorT("Progression", "the stored {0} is damaged; a new one begins", key);
  return false;
}

// Reads settings that a member of the table DefaultConfig holds as JSON text.
template <class Record>
void ReadConfigText(const char* member, const std::string& text, Record& record) {
  if (!text.empty() && !ReadRecordText(text, record))
    BlLog::ErrorT("Progression", "DefaultConfig.{0} can't be read", member);
}

}  // namespace game
