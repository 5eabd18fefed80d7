#include "shell/states/state_data_type.h"

#include <stdexcept>

#include "engine/content/fields_json.h"

namespace game {

using engine::Json;

std::map<GameStates, StateDataType::Reader>& StateDataType::Readers() {
  static std::map<GameStates, Reader> readers;
  return readers;
}

bool StateDataType::Add(GameStates state, Reader reader) { return Readers().emplace(state, reader).second; }

engine::Value StateDataType::Read(GameStates state, const Json& json) {
  if (json.IsNull()) return {};
  if (const auto found = Readers().find(state); found != Readers().end()) return found->second(json);
  if (json.IsText()) return json.AsText();
  if (json.IsBool()) return json.AsBool();
  if (json.IsInteger()) return int(json.AsInteger());
  if (json.IsNumber()) return float(json.AsReal());
  throw std::invalid_argument(engine::NameOf(state) + " names no type for its data; see STATE_DATA");
}

void StateDataType::ReadInto(const Json& json, const engine::Type& type, void* data) {
  engine::ReadOptions options;
  options.strictNames = options.strictNumbers = true;
  options.fault = [&type](int, const std::string& place, const std::string& reason) {
    throw std::invalid_argument(type.Text() + " " + place + ": " + reason);
  };
  engine::ReadValue(json, type, data, options, "");
}

}  // namespace game
