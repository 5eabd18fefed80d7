#pragma once
#include "engine/content/fields_json.h"
#include "foundation/logging/bl_log.h"

namespace game {

// Lays the members of a stored text over a builder's record. False, and no change, when the text is unreadable.
template <class Record>
bool ReadProgress(std::string_view logTag, const std::string& text, Record& record) {
  if (text.empty()) {
    BlLog::ErrorT(logTag, "FromJson should not be called with empty argument");
    return false;
  }
  try {
    const engine::Json json = engine::Json::Parse(text);
    Record read = record;
    if (!json.IsObject() || !engine::ReadRecord(json, read)) return false;
    record = std::move(read);
    return true;
  } catch (const engine::JsonError&) {
    return false;
  }
}

}  // namespace game
