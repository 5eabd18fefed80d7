#pragma once
// Records and objects from and to JSON through their descriptions.
#include <functional>
#include <string>

#include "engine/content/describe.h"
#include "engine/text/json.h"

namespace engine {

struct ReadOptions {
  bool strictNames = false;     // an unknown member is a fault; else it is skipped
  bool strictNumbers = false;   // a fraction, an overflow or null in a number is a fault; else the default stays
  bool numbersAsTexts = false;  // a number may stand for a text; else it is a fault
  // Receives every fault with its line and place ("Rewards[2].Count"); reading goes on with the default.
  std::function<void(int line, const std::string& place, const std::string& reason)> fault;
  // The same with the faulty value itself, for a reader that must find out which file it came from.
  std::function<void(const Json& value, const std::string& place, const std::string& reason)> faultyValue;
  // Sets a reference to what its text or object names, now or later: `ref` stays where it is. False after a fault.
  std::function<bool(const Json& value, const Type& type, AnyRef& ref, const std::string& place)> reference;
};

// Members that are missing keep their value. False when there was a fault.
bool ReadFields(const Json& json, const FieldTable& table, void* record, const ReadOptions& options = {});
bool ReadValue(const Json& json, const Type& type, void* value, const ReadOptions& options, const std::string& place);
Json WriteFields(const FieldTable& table, const void* record);
Json WriteValue(const Type& type, const void* value);

template <class T>
bool ReadRecord(const Json& json, T& record, const ReadOptions& options = {}) {
  return ReadValue(json, TypeOf<T>(), &record, options, "");
}
template <class T>
Json WriteRecord(const T& record) {
  return WriteValue(TypeOf<T>(), &record);
}
// Compact, in declaration order, plain numbers, null for what is absent, text beyond ASCII as \uXXXX.
void AppendRecordText(std::string& out, const Type& type, const void* value);
template <class T>
std::string RecordText(const T& record) {
  std::string text;
  AppendRecordText(text, TypeOf<T>(), &record);
  return text;
}

}  // namespace engine
