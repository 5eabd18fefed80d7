/*
 * Reads the events of clips from JSON and makes their calls on objects. ReadList parses the list
 * without knowing the receivers, so arguments stay JSON until Prepare or Invoke meets a class. For
 * then looks the operation up, converts the arguments to its parameter types and keeps the outcome
 * for that class, a failure included, so a misfit is reported once and ignored afterwards.
 */
#include "engine/clips/clip_call.h"

#include "engine/content/fields_json.h"
#include "engine/content/resources.h"
#include "engine/geometry/curve.h"
#include "engine/text/format.h"

namespace engine {

namespace {

ReadOptions Strict() {
  ReadOptions options;
  options.strictNames = options.strictNumbers = true;
  return options;
}

template <class T>
std::optional<T> ReadAs(const Json& json, const Type& type = TypeOf<T>()) {
  T value{};
  return ReadValue(json, type, &value, Strict(), "") ? std::optional(value) : std::nullopt;
}

// Nothing when the text isn't of that type.
std::optional<Value> ReadArgument(const Json& json, const Type& type) {
  switch (type.kind) {
    case TypeKind::Bool:
      return ReadAs<bool>(json);
    case TypeKind::Int32:
    case TypeKind::Enum:
      // An enumeration is read into an int, but under its own type, since the type of int knows no
      // names.
      return ReadAs<int>(json, type);
    case TypeKind::Float:
      return ReadAs<float>(json);
    case TypeKind::Text:
      return ReadAs<std::string>(json);
    case TypeKind::Reference: {
      // An empty Value is a valid argument, a null reference; nullopt would mean a misfit.
      if (json.IsNull()) return Value();
      const std::string& path = json.AsText();
      // "@sounds/step" loads "sounds/step"; a text without the "@" is a misfit.
      Object* asset = path.starts_with('@') ? Resources::Load(path.substr(1), type.target()) : nullptr;
      return asset ? std::optional(Value(asset)) : std::nullopt;
    }
    case TypeKind::Record: {
      const auto curve = &type == &TypeOf<Curve>() ? ReadAs<Curve>(json) : std::nullopt;
      return curve ? std::optional(Value::Of(*curve)) : std::nullopt;
    }
    default:
      return ReadAs<Value>(json);
  }
}

}  // namespace

std::vector<ClipCall> ClipCall::ReadList(const Json& list, const std::string& place) {
  ReadOptions options = Strict();
  options.fault = [&](int line, const std::string& member, const std::string& reason) {
    ReportContent("", line, member.empty() ? place : place + "." + member, reason);
  };
  if (!list.IsArray() && !list.IsNull()) options.fault(list.Line(), "", "expected a list of events");
  std::vector<ClipCall> calls;
  for (const Json& item : list.GetItems()) {
    ClipCall call;
    call.Call = item.AsText();
    call.Line = item.Line();
    // A bare text has no members to read: it stays a call at time 0 without arguments. A record
    // that can't be read is dropped, the rest of the list stays.
    if (item.IsText() || ReadRecord(item, call, options)) calls.push_back(std::move(call));
  }
  return calls;
}

const ClipCall::Prepared& ClipCall::For(const ClassInfo& type) const {
  for (const Prepared& known : prepared_)
    if (known.type == &type) return known;
  Prepared made{&type, type.FindCall(Call, With.size()), {}};
  for (size_t i = 0; made.operation && i < With.size(); ++i) {
    const Type& wanted = *made.operation->parameters[i];
    if (const auto argument = ReadArgument(With[i], wanted)) {
      made.arguments.push_back(*argument);
    } else {
      ReportContent("the event " + Call, With[i].Line(), "", Format("{0} is no {1}", With[i].Write(), wanted.Text()));
      made.operation = nullptr;
    }
  }
  return prepared_.emplace_back(std::move(made));
}

void ClipCall::Invoke(Object& receiver) const {
  const Prepared& prepared = For(receiver.Class());
  if (prepared.operation) prepared.operation->call(receiver, prepared.arguments);
}

}  // namespace engine
