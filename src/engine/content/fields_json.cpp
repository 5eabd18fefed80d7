/*
 * Moves data between JSON and C++ members, guided by the tables that descriptions leave behind.
 * ReadFields and ReadValue start a Reader, which walks the JSON and the tables together and writes
 * straight into memory at each field's offset, while a chain of Place links remembers the path for
 * messages. A fault in one member doesn't end the walk: the others are still read and stored, and
 * the result is false. WriteValue and WriteFields call each other to build a Json tree, whereas
 * AppendRecordText puts the commonest kinds directly into a string and leaves the rest to
 * WriteValue.
 */
#include "engine/content/fields_json.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/text/format.h"

namespace engine {

namespace {

// Where reading stands, kept on the stack: its text is made only for a fault.
struct Place {
  // Null at the root. An empty name below the root means a list item, so the links "Rewards",
  // index 2 and "Count" give "Rewards[2].Count".
  const Place* up;
  std::string_view name;
  size_t index = 0;
  std::string Text() const {
    std::string text = up ? up->Text() : std::string();
    if (name.empty()) return up ? text + "[" + std::to_string(index) + "]" : text;
    return text.empty() ? std::string(name) : text + "." + std::string(name);
  }
};

class Reader {
 public:
  explicit Reader(const ReadOptions& options) : options_(options) {}

  bool Read(const Json& json, const Type& type, void* at, const Place& place) {
    switch (type.kind) {
      case TypeKind::Optional:
      case TypeKind::Shared:
        // Null empties the holder. Otherwise an item is made only if there is none, so an existing
        // one is read in place: members that the JSON leaves out keep their values, and other
        // owners of a shared record see the change.
        type.resize(at, json.IsNull() ? 0 : 1);
        return json.IsNull() || Read(json, *type.item, type.at(at, 0), place);
      case TypeKind::Record:
        return ReadMembers(json, type.fields(), at, place);
      case TypeKind::List:
        return ReadList(json, type, at, place);
      case TypeKind::Map:
        return ReadMap(json, type, at, place);
      case TypeKind::Reference:
        return ReadReference(json, type, at, place);
      case TypeKind::Json:
        *static_cast<Json*>(at) = json;
        return true;
      default:
        break;
    }
    // The range depends on the order of TypeKind, from Bool to Double. Null leaves a plain member
    // as it was, except that with strictNumbers it is a fault for these kinds, which include bools
    // and enumerations.
    bool number = (type.kind >= TypeKind::Bool && type.kind <= TypeKind::Double) || type.kind == TypeKind::Enum;
    if (json.IsNull() && !(number && options_.strictNumbers)) return true;
    return ReadPlain(json, type, at) || Fault(json, place, "expected " + type.Text());
  }

  bool ReadMembers(const Json& json, const FieldTable& table, void* at, const Place& place) {
    if (json.IsNull()) return true;
    if (!json.IsObject()) return Fault(json, place, "expected an object with the members of " + table.name);
    bool good = true;
    size_t next = 0;  // members mostly come in the order of the fields
    for (auto& [name, value] : json.GetMembers()) {
      // Tries the field after the last match before searching by name. With fields A, B, C and
      // members A, C, the guess for C is B, so Find is called and the next guess lies past the
      // end.
      const Field* field =
          next < table.fields.size() && table.fields[next].name == name ? &table.fields[next] : table.Find(name);
      if (field) {
        next = size_t(field - table.fields.data()) + 1;
        // The &= doesn't short-circuit, so one pass reports the faults of all members. Fields that
        // the JSON doesn't mention are not touched.
        good &= Read(value, *field->type, static_cast<char*>(at) + field->offset, {&place, name});
      } else if (options_.strictNames) {
        good = Fault(value, {&place, name}, table.name + " has no such member");
      }
    }
    return good;
  }

 private:
  // Returns false in every case, so that callers can report and fail in one statement. Either
  // callback may be unset.
  bool Fault(const Json& json, const Place& place, const std::string& reason) {
    if (options_.fault) options_.fault(json.Line(), place.Text(), reason);
    if (options_.faultyValue) options_.faultyValue(json, place.Text(), reason);
    return false;
  }

  bool ReadList(const Json& json, const Type& type, void* at, const Place& place) {
    if (!json.IsArray() && !json.IsNull()) return Fault(json, place, "expected a " + type.Text());
    // A vector or deque takes the new length and keeps the items that fit, so an item's
    // unmentioned members hold their old values. A fixed array accepts only its own size and fails
    // here before any item is written.
    if (!type.resize(at, json.Size())) {
      return Fault(json, place, "expected exactly " + std::to_string(type.count(at)) + " items");
    }
    bool good = true;
    for (size_t i = 0; i < json.Size(); ++i) good &= Read(json[i], *type.item, type.at(at, i), {&place, {}, i});
    return good;
  }

  bool ReadMap(const Json& json, const Type& type, void* at, const Place& place) {
    if (!json.IsObject() && !json.IsNull()) return Fault(json, place, "expected " + type.Text());
    // Unlike a list, a map loses its old items. All names go in before any value is read, because
    // a later insertion could move the items of a vector.
    type.resize(at, 0);
    for (auto& [name, value] : json.GetMembers()) type.insert(at, name);
    bool good = true;  // the items stand still from here on
    size_t i = 0;
    for (auto& [name, value] : json.GetMembers()) {
      // For members b, a in a sorted map, b is found at index 1, then the index wraps to 0, where
      // a already waits. The search ends because every name was inserted above, and the count
      // can't be 0 inside this loop.
      if (type.key(at, i) != name)
        for (i = 0; type.key(at, i) != name;) ++i;  // sorted maps have another order
      good &= Read(value, *type.item, type.at(at, i), {&place, name});
      i = (i + 1) % type.count(at);
    }
    return good;
  }

  bool ReadReference(const Json& json, const Type& type, void* at, const Place& place) {
    // Null clears a reference, whereas it leaves a plain member alone. The callback's result is
    // passed on as it is, so the callback has to report its own faults.
    AnyRef& ref = *static_cast<AnyRef*>(at);
    if (json.IsNull()) {
      ref = {};
      return true;
    }
    if (!options_.reference) return Fault(json, place, "references can't be read here");
    return options_.reference(json, type, ref, place.Text());
  }

  template <class T>
  static bool Whole(const Json& json, void* at) {
    constexpr int64_t kNone = std::numeric_limits<int64_t>::min() + 1;
    int64_t number = json.IsNumber() ? json.AsInteger(kNone) : kNone;
    if (number == kNone || number < int64_t(std::numeric_limits<T>::min())) return false;
    // Skipped for 64-bit types: the maximum of uint64_t would turn into -1 as an int64_t and
    // refuse every number. For int16_t, 40000 is over 32767 and fails here.
    if (sizeof(T) < 8 && number > int64_t(std::numeric_limits<T>::max())) return false;
    *static_cast<T*>(at) = T(number);
    return true;
  }

  static bool Numbers(const Json& json, float* to, size_t least, size_t most) {
    if (!json.IsArray() || json.Size() < least || json.Size() > most) return false;
    // Checks every item before storing the first, so a faulty list changes nothing. The target
    // must be the first of enough adjacent floats.
    for (auto& item : json.GetItems())
      if (!item.IsNumber()) return false;
    for (size_t i = 0; i < json.Size(); ++i) to[i] = float(json[i].AsReal());
    return true;
  }

  static bool ReadColor(const Json& json, Color& out) {
    // With three numbers the alpha keeps its former value; the text form without alpha sets it to
    // 1.
    if (!json.IsText()) return Numbers(json, &out.r, 3, 4);
    const std::string& text = json.AsText();
    uint32_t bits = 0;
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    // "#FF8000" becomes 0xFF8000FF, so both lengths unpack alike: red 1, green 128/255, blue 0,
    // alpha 1.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    out = {float(bits >> 24) / 255, float(bits >> 16 & 255) / 255, float(bits >> 8 & 255) / 255,
           float(bits & 255) / 255};
    return true;
  }

  bool ReadPlain(const Json& json, const Type& type, void* at) {
    switch (type.kind) {
      case TypeKind::Bool:
        if (!json.IsBool()) return false;
        *static_cast<bool*>(at) = json.AsBool();
        return true;
      case TypeKind::Int16:
        return Whole<int16_t>(json, at);
      case TypeKind::Int32:
        return Whole<int32_t>(json, at);
      case TypeKind::Int64:
        return Whole<int64_t>(json, at);
      case TypeKind::UInt64:
        return Whole<uint64_t>(json, at);
      case TypeKind::Float:
        if (json.IsText())
          return ParseNumber(json.AsText(), *static_cast<float*>(at));  // "Infinity": a tangent that holds
        // Converting a double beyond the range of float is undefined, so a number such as 1e39 is
        // refused first.
        if (!json.IsNumber() || std::fabs(json.AsReal()) > double(std::numeric_limits<float>::max())) return false;
        *static_cast<float*>(at) = float(json.AsReal());
        return true;
      case TypeKind::Double:
        if (!json.IsNumber()) return false;
        *static_cast<double*>(at) = json.AsReal();
        return true;
      case TypeKind::Text:
        if (!json.IsText() && !(options_.numbersAsTexts && json.IsNumber())) return false;
        *static_cast<std::string*>(at) = ScalarText(json);
        return true;
      case TypeKind::Enum: {
        // A number is stored even if no name has that value; an unknown name fails and leaves the
        // member unchanged.
        if (!json.IsText()) return Whole<int32_t>(json, at);
        const EnumNames::Item* item = type.names->Find(json.AsText());
        if (item) *static_cast<int*>(at) = item->value;
        return item != nullptr;
      }
      case TypeKind::Vec2:
        return Numbers(json, &static_cast<Vec2*>(at)->x, 2, 2);
      case TypeKind::Vec3:
        return Numbers(json, &static_cast<Vec3*>(at)->x, 3, 3);
      case TypeKind::Vec4:
        return Numbers(json, &static_cast<Vec4*>(at)->x, 4, 4);
      case TypeKind::Quat: {
        float n[4];
        // Three numbers are Euler angles. Four are x, y, z, w, as WriteValue puts them, while the
        // constructor takes w first.
        if (!Numbers(json, n, 3, 4)) return false;
        *static_cast<Quat*>(at) = json.Size() == 3 ? EulerRotation({n[0], n[1], n[2]}) : Quat(n[3], n[0], n[1], n[2]);
        return true;
      }
      case TypeKind::Color:
        return ReadColor(json, *static_cast<Color*>(at));
      case TypeKind::Rect:
        return Numbers(json, &static_cast<Rect*>(at)->x, 4, 4);
      case TypeKind::Bounds: {
        auto& box = *static_cast<Bounds*>(at);
        return Numbers(json["center"], &box.center.x, 3, 3) && Numbers(json["extents"], &box.extents.x, 3, 3);
      }
      case TypeKind::Value: {
        auto& value = *static_cast<Value*>(at);
        if (json.IsBool())
          value = json.AsBool();
        else if (json.IsInteger() && json.AsInteger() == int32_t(json.AsInteger()))
          value = int32_t(json.AsInteger());
        else if (json.IsInteger())
          value = json.AsInteger();
        else if (json.IsNumber())
          value = float(json.AsReal());
        else if (json.IsText())
          value = json.AsText();
        else
          return false;
        return true;
      }
      default:
        return false;
    }
  }

  // Borrowed, so the options must outlive the reader; both entry points make one for a single
  // call.
  const ReadOptions& options_;
};

Json FloatList(const float* numbers, size_t count) {
  Json list = Json::NewArray();
  for (size_t i = 0; i < count; ++i) list.Add(numbers[i]);
  return list;
}

}  // namespace

// Defined here because Basic needs the size of Json, which describe.h only declares.
Type detail::TypeMaker<Json>::Make() { return Basic<Json>(TypeKind::Json); }

// The root has neither parent nor name, so paths in messages begin with the member's own name.
bool ReadFields(const Json& json, const FieldTable& table, void* record, const ReadOptions& options) {
  return Reader(options).ReadMembers(json, table, record, {nullptr, {}});
}

bool ReadValue(const Json& json, const Type& type, void* value, const ReadOptions& options, const std::string& place) {
  return Reader(options).Read(json, type, value, {nullptr, place});
}

// Writes every field, defaults included, in table order, which is the order that ReadMembers
// guesses first.
Json WriteFields(const FieldTable& table, const void* record) {
  Json::Members members;
  members.reserve(table.fields.size());
  for (const Field& field : table.fields) {
    members.emplace_back(field.name, WriteValue(*field.type, static_cast<const char*>(record) + field.offset));
  }
  return members;
}

Json WriteValue(const Type& type, const void* value) {
  auto* numbers = static_cast<const float*>(value);
  auto* place = const_cast<void*>(value);  // at() serves reading and writing alike
  switch (type.kind) {
    case TypeKind::Bool:
      return *static_cast<const bool*>(value);
    case TypeKind::Int16:
      return int(*static_cast<const int16_t*>(value));
    case TypeKind::Int32:
    case TypeKind::Enum:
      return *static_cast<const int32_t*>(value);
    case TypeKind::Int64:
      return *static_cast<const int64_t*>(value);
    case TypeKind::UInt64:
      return int64_t(*static_cast<const uint64_t*>(value));
    case TypeKind::Float:
      return *numbers;
    case TypeKind::Double:
      return *static_cast<const double*>(value);
    case TypeKind::Text:
      return *static_cast<const std::string*>(value);
    case TypeKind::Vec2:
      return FloatList(numbers, 2);
    case TypeKind::Vec3:
      return FloatList(numbers, 3);
    case TypeKind::Vec4:
    case TypeKind::Color:
    case TypeKind::Rect:
      return FloatList(numbers, 4);
    case TypeKind::Quat: {
      auto& q = *static_cast<const Quat*>(value);
      const float xyzw[] = {q.x, q.y, q.z, q.w};
      return FloatList(xyzw, 4);
    }
    case TypeKind::Bounds:
      // Counts on the three floats of the extents following those of the center directly.
      return Json::Members{{"center", FloatList(numbers, 3)}, {"extents", FloatList(numbers + 3, 3)}};
    case TypeKind::Record:
      return WriteFields(type.fields(), value);
    case TypeKind::List: {
      Json list = Json::NewArray();
      for (size_t i = 0, count = type.count(value); i < count; ++i) list.Add(WriteValue(*type.item, type.at(place, i)));
      return list;
    }
    case TypeKind::Map: {
      Json::Members members;
      for (size_t i = 0, count = type.count(value); i < count; ++i) {
        members.emplace_back(type.key(value, i), WriteValue(*type.item, type.at(place, i)));
      }
      return members;
    }
    case TypeKind::Optional:
    case TypeKind::Shared:
      // Null stands for an empty holder, and Read turns it back into one.
      return type.count(value) ? WriteValue(*type.item, type.at(place, 0)) : Json();
    case TypeKind::Reference: {
      // Only the object's name is written; finding the object again is up to the reference
      // callback of the reader.
      Object* object = static_cast<const AnyRef*>(value)->Get();
      return object ? Json(object->Name()) : Json();
    }
    case TypeKind::Json:
      return *static_cast<const Json*>(value);
    case TypeKind::Value: {
      auto& data = *static_cast<const Value*>(value);
      int64_t whole = 0;
      double real = 0;
      if (data.IsNone()) return {};
      if (auto* b = data.As<bool>()) return *b;
      // Floats and doubles are kept out even if they convert to an integer, so they are written as
      // real numbers.
      if (data.ToInteger(whole) && !data.As<float>() && !data.As<double>()) return whole;
      if (data.ToNumber(real)) return real;
      return data.ToText();
    }
  }
  return {};
}

// The same text as WriteRecordJson(WriteValue(…)), without a tree between: whole save records are written often.
void AppendRecordText(std::string& out, const Type& type, const void* value) {
  auto* place = const_cast<void*>(value);
  switch (type.kind) {
    case TypeKind::Bool:
      out += *static_cast<const bool*>(value) ? "true" : "false";
      return;
    case TypeKind::Int32:
    case TypeKind::Enum: {
      // The longest value, -2147483648, has 11 characters, so the conversion can't run out of
      // room.
      char digits[12];
      out.append(digits, std::to_chars(digits, std::end(digits), *static_cast<const int32_t*>(value)).ptr);
      return;
    }
    case TypeKind::Text:
      AppendJsonText(out, *static_cast<const std::string*>(value), true);
      return;
    case TypeKind::Record: {
      // Serves as opening brace before the first field and as comma before later ones. If it is
      // still a brace after the loop, there were no fields and both braces are due.
      char before = '{';
      for (const Field& field : type.fields().fields) {
        out += before;
        AppendJsonText(out, field.name, true);
        out += ':';
        AppendRecordText(out, *field.type, static_cast<const char*>(value) + field.offset);
        before = ',';
      }
      out += before == '{' ? "{}" : "}";
      return;
    }
    case TypeKind::List:
      out += '[';
      for (size_t i = 0, count = type.count(value); i < count; ++i) {
        if (i > 0) out += ',';
        AppendRecordText(out, *type.item, type.at(place, i));
      }
      out += ']';
      return;
    case TypeKind::Optional:
    case TypeKind::Shared:
      if (type.count(value)) return AppendRecordText(out, *type.item, type.at(place, 0));
      out += "null";
      return;
    default:
      // The remaining kinds, such as floats and maps, build a tree for their whole content,
      // including any records inside.
      out += WriteRecordJson(WriteValue(type, value));
  }
}

}  // namespace engine
