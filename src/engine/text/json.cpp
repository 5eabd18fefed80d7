/*
 * Reads, holds and writes JSON. Json::Parse runs RapidJSON's event reader over the text with
 * JsonBuilder as its handler, which stacks up finished values, marks each with its line and
 * source, and gives up the root at the end. A Json owns its text, array or object through a
 * pointer that kind_ selects, so copying, moving and destroying all go by kind_. Reading through a
 * const value of the wrong kind gives a fallback or a shared empty constant, while changing one
 * throws unless it is null. For output, Writer walks the tree recursively and leaves strings to
 * AppendJsonText and the other plain values to ScalarText.
 */
#include "engine/text/json.h"

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/text/format.h"
#include "engine/text/unicode.h"

namespace engine {

namespace {

// Bounds the recursion of the reader, and of writing, copying and destroying what was parsed: 200
// levels pass, the next one is refused.
constexpr size_t kDeepestNesting = 200;
// The const accessors return references to these when there is nothing to refer to.
const Json kNull;
const std::string kNoText;
const Json::Items kNoItems;
const Json::Members kNoMembers;

std::string Place(int line, int column, const std::string& reason) {
  return "line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + reason;
}

JsonError ErrorAt(std::string_view text, size_t offset, std::string reason) {
  std::string_view before = text.substr(0, offset);
  size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
  // UTF-8 continuation bytes look like 10xxxxxx and are skipped, so the column counts characters,
  // not bytes.
  auto startsCharacter = [](char c) { return (c & 0xC0) != 0x80; };
  return JsonError(1 + int(std::count(before.begin(), before.end(), '\n')),
                   1 + int(std::count_if(before.begin() + lineStart, before.end(), startsCharacter)), reason);
}

}  // namespace

// Takes the reader's events. Finished values wait on one stack until their array or object ends and moves them into
// storage of the exact size.
class JsonBuilder {
 public:
  JsonBuilder(std::string_view text, const rapidjson::MemoryStream& stream, uint16_t source)
      : text_(text), stream_(stream), source_(source) {}

  // A handler that returns false stops the reader, which then reports a termination error.
  bool Null() { return Push(Json()); }
  bool Bool(bool v) { return Push(Json(v)); }
  bool Int(int v) { return Push(Json(v)); }
  bool Uint(unsigned v) { return Push(Json(v)); }
  bool Int64(int64_t v) { return Push(Json(v)); }
  // What doesn't fit a signed 64-bit integer becomes a real, and Double reads its digits again
  // from the text.
  bool Uint64(uint64_t v) {
    return v > uint64_t(std::numeric_limits<int64_t>::max()) ? Double(double(v)) : Push(Json(v));
  }
  bool Double(double);
  // The reader calls this when told to pass numbers as strings, a flag that Parse doesn't set.
  bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
  bool String(const char* v, rapidjson::SizeType length, bool) {
    std::string text(v, length);
    return IsText(text) && Push(Json(std::move(text)));
  }
  bool Key(const char* v, rapidjson::SizeType length, bool) {
    // Names have a stack of their own. Those of an inner object lie above the outer ones and are
    // gone by the time the outer object ends.
    names_.emplace_back(v, length);
    return IsText(names_.back());
  }
  bool StartObject() { return Open(); }
  bool StartArray() { return Open(); }
  bool EndObject(rapidjson::SizeType count);
  bool EndArray(rapidjson::SizeType count);

  // Moves the value out, so it can be called once, after a parse without errors has left the root
  // on the stack.
  Json Root() { return std::move(values_.front()); }
  const char* Refusal() const { return refusal_; }

 private:
  int Line() {
    // Counts on from where the last call stopped, so the text is gone through once in total. This
    // relies on the stream moving forward and on text_ beginning where the stream does.
    for (size_t here = stream_.Tell(); counted_ < here; ++counted_) line_ += text_[counted_] == '\n';
    return line_;
  }
  // A line of 0 means the current one. Arrays and objects pass the line of their opening bracket,
  // since the reader is at the closing one by then.
  bool Push(Json v, int line = 0) {
    v.line_ = line ? line : Line();
    v.source_ = source_;
    values_.push_back(std::move(v));
    return true;
  }
  bool Refuse(const char* reason) {
    // Keeps the bare pointer for Parse to read later, so a reason must be a string literal.
    refusal_ = reason;
    return false;
  }
  bool Open() {
    openLines_.push_back(Line());
    return openLines_.size() <= kDeepestNesting || Refuse("Arrays and objects are nested too deep.");
  }
  // The reader checks the document's own bytes, but lets the escape of half a surrogate pair through.
  bool IsText(const std::string& text) {
    // Half a surrogate pair is encoded with a first byte of ED. Valid characters can begin with it
    // too, so the full check decides, but most texts are spared it.
    return text.find('\xED') == text.npos || IsValidUtf8(text) || Refuse("The surrogate pair in string is invalid.");
  }

  std::string_view text_;
  const rapidjson::MemoryStream& stream_;
  uint16_t source_;
  size_t counted_ = 0;
  int line_ = 1;
  std::vector<Json> values_;
  std::vector<std::string> names_;
  std::vector<int> openLines_;
  const char* refusal_ = nullptr;
};

// The reader's own value can be off in the last digit, so the number's text is read again; the stream stands behind it.
bool JsonBuilder::Double(double nearly) {
  const char* end = text_.data() + stream_.Tell();
  const char* begin = end;
  // In JSON a number follows a bracket, comma, colon, blank or comment, none of which ends in
  // these characters, so the walk back stops at its first one.
  auto belongs = [](char c) {
    return (c >= '0' && c <= '9') || c == '.' || c == 'e' || c == 'E' || c == '-' || c == '+';
  };
  while (begin > text_.data() && belongs(begin[-1])) --begin;
  double value = 0;  // what is too small to store
  // from_chars leaves `value` at 0 both for too large and for too small. The reader's own value
  // tells them apart: 1e-400 is stored as 0, while a `nearly` above 1 is refused.
  const bool beyond = std::from_chars(begin, end, value).ec == std::errc::result_out_of_range;
  if (!std::isfinite(value) || (beyond && std::abs(nearly) > 1)) return Refuse("Number too big to be stored.");
  return Push(Json(value));
}

bool JsonBuilder::EndObject(rapidjson::SizeType count) {
  Json::Members members;
  members.reserve(count);
  for (size_t i = 0; i < count; ++i) {
    // The last `count` names and values belong to this object and pair up in document order. A
    // name that occurs twice is kept twice; Find settles which one counts.
    members.emplace_back(std::move(names_[names_.size() - count + i]), std::move(values_[values_.size() - count + i]));
  }
  names_.resize(names_.size() - count);
  values_.resize(values_.size() - count);
  int line = openLines_.back();
  openLines_.pop_back();
  return Push(Json(std::move(members)), line);
}

bool JsonBuilder::EndArray(rapidjson::SizeType count) {
  // The items are moved, which leaves nulls on the stack for the resize to drop. An empty array
  // gives an empty range.
  Json::Items items(std::make_move_iterator(values_.end() - count), std::make_move_iterator(values_.end()));
  values_.resize(values_.size() - count);
  int line = openLines_.back();
  openLines_.pop_back();
  return Push(Json(std::move(items)), line);
}

JsonError::JsonError(int line, int column, const std::string& reason)
    : std::runtime_error(Place(line, column, reason)), line(line), column(column) {}

Json Json::Parse(std::string_view text, uint16_t source) {
  // Done before the stream and the builder are made, so both share the same offsets and an error's
  // column doesn't count the mark.
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors mark UTF-8 files
  rapidjson::MemoryStream stream(text.data(), text.size());
  rapidjson::Reader reader;
  JsonBuilder builder(text, stream, source);
  constexpr unsigned flags =
      rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag | rapidjson::kParseValidateEncodingFlag;
  rapidjson::ParseResult result = reader.Parse<flags>(stream, builder);
  if (result.IsError()) {
    const char* reason = GetParseError_En(result.Code());
    // The reader knows merely that a handler said no; the builder kept the reason.
    if (result.Code() == rapidjson::kParseErrorTermination) reason = builder.Refusal();
    if (result.Code() == rapidjson::kParseErrorUnspecificSyntaxError) reason = "A comment is not closed.";
    throw ErrorAt(text, result.Offset(), reason);
  }
  // The memory stream shows its end as a zero byte, so a real one makes the reader finish early
  // without an error. The position gives it away.
  if (stream.Tell() < text.size()) throw ErrorAt(text, stream.Tell(), "There is a zero byte in the document.");
  return builder.Root();
}

// Widened directly, 0.1f would be written as 0.10000000149011612. Its shortest digits read as a
// double give 0.1, which is kept if it turns back into the same float.
Json::Json(float v) : kind_(Kind::Real), real_(v) {
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, v).ptr;
  double decimal = 0;
  if (std::from_chars(digits, end, decimal).ec == std::errc() && float(decimal) == v) real_ = decimal;
}
Json::Json(std::string v) : kind_(Kind::Text), text_(new std::string(std::move(v))) {}
Json::Json(Items v) : kind_(Kind::Array), items_(new Items(std::move(v))) {}
Json::Json(Members v) : kind_(Kind::Object), members_(new Members(std::move(v))) {}

// A deep copy. integer_ shares its storage with real_, so copying it carries a real as well; the
// pointers are then replaced by new objects.
Json::Json(const Json& other)
    : kind_(other.kind_), source_(other.source_), line_(other.line_), integer_(other.integer_) {
  if (kind_ == Kind::Text) text_ = new std::string(*other.text_);
  if (kind_ == Kind::Array) items_ = new Items(*other.items_);
  if (kind_ == Kind::Object) members_ = new Members(*other.members_);
}
// integer_ carries whatever the shared storage holds, a pointer too. The source becomes null, so
// its destructor doesn't free what now belongs here.
Json::Json(Json&& other) noexcept
    : kind_(std::exchange(other.kind_, Kind::Null)),
      source_(other.source_),
      line_(other.line_),
      integer_(other.integer_) {}
// Taking the value by copy serves both copying and moving. The old content leaves with `other`,
// after the new one is in place, so a value can be assigned from its own child.
Json& Json::operator=(Json other) noexcept {
  std::swap(kind_, other.kind_);
  std::swap(source_, other.source_);
  std::swap(line_, other.line_);
  std::swap(integer_, other.integer_);
  return *this;
}
Json::~Json() {
  if (kind_ == Kind::Text) delete text_;
  if (kind_ == Kind::Array) delete items_;
  if (kind_ == Kind::Object) delete members_;
}

bool Json::AsBool(bool fallback) const { return IsBool() ? integer_ != 0 : fallback; }
int64_t Json::AsInteger(int64_t fallback) const {
  if (IsInteger()) return integer_;
  // 3.0 reads as 3, while 3.5 gives the fallback. The upper bound is exclusive because 2^63 itself
  // doesn't fit an int64_t; a NaN fails the comparisons.
  bool whole = kind_ == Kind::Real && real_ == std::trunc(real_) && real_ >= -0x1p63 && real_ < 0x1p63;
  return whole ? int64_t(real_) : fallback;
}
double Json::AsReal(double fallback) const {
  return kind_ == Kind::Real ? real_ : kind_ == Kind::Integer ? double(integer_) : fallback;
}
const std::string& Json::AsText() const { return IsText() ? *text_ : kNoText; }
std::string Json::AsText(std::string_view fallback) const { return IsText() ? *text_ : std::string(fallback); }

const Json::Items& Json::GetItems() const { return IsArray() ? *items_ : kNoItems; }
const Json::Members& Json::GetMembers() const { return IsObject() ? *members_ : kNoMembers; }
Json::Items& Json::GetItems() {
  // A null turns into an empty array here, so Add can start from a fresh Json. GetMembers does the
  // same for Set.
  if (IsNull()) *this = NewArray();
  if (!IsArray()) throw std::logic_error("a JSON value is not an array");
  return *items_;
}
Json::Members& Json::GetMembers() {
  if (IsNull()) *this = NewObject();
  if (!IsObject()) throw std::logic_error("a JSON value is not an object");
  return *members_;
}
size_t Json::Size() const { return IsArray() ? items_->size() : IsObject() ? members_->size() : 0; }

// A missing member gives a null, which can be indexed again: value["a"]["b"] needs no checks
// between.
const Json& Json::operator[](std::string_view name) const {
  const Json* member = Find(name);
  return member ? *member : kNull;
}
const Json& Json::operator[](size_t index) const {
  return IsArray() && index < items_->size() ? (*items_)[index] : kNull;
}
const Json* Json::Find(std::string_view name) const {
  if (!IsObject()) return nullptr;
  // Searches from the back, so the last of several equal names counts.
  auto found = std::find_if(members_->rbegin(), members_->rend(), [&](const Member& m) { return m.first == name; });
  return found == members_->rend() ? nullptr : &found->second;
}
Json* Json::Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }

Json& Json::Set(std::string_view name, Json value) {
  Members& members = GetMembers();
  // An existing member keeps its place in the order, a new one goes to the end. Adding can move
  // the members, so references from earlier calls may not outlive it.
  if (Json* member = Find(name)) return *member = std::move(value);
  return members.emplace_back(name, std::move(value)).second;
}
Json& Json::Add(Json value) { return GetItems().emplace_back(std::move(value)); }
bool Json::Remove(std::string_view name) {
  // Removes each member of that name; otherwise an earlier duplicate would show up in its place.
  return IsObject() && std::erase_if(*members_, [&](const Member& m) { return m.first == name; }) > 0;
}

// Line and source don't count, but kind and order do: 1 differs from 1.0, and equal members in
// another order make a different object.
bool operator==(const Json& a, const Json& b) {
  if (a.kind_ != b.kind_) return false;
  switch (a.kind_) {
    case Json::Kind::Null:
      return true;
    case Json::Kind::Bool:
    case Json::Kind::Integer:
      return a.integer_ == b.integer_;
    case Json::Kind::Real:
      return a.real_ == b.real_;
    case Json::Kind::Text:
      return *a.text_ == *b.text_;
    case Json::Kind::Array:
      return *a.items_ == *b.items_;
    case Json::Kind::Object:
      return *a.members_ == *b.members_;
  }
  return false;
}

namespace {

class Writer {
 public:
  Writer(bool ascii, bool quoted, bool pretty) : ascii(ascii), quoted(quoted), pretty(pretty) {}
  std::string Text(const Json& value) {
    Write(value, 0);
    // Moves the result out, so a Writer serves for one value.
    return std::move(out);
  }

 private:
  void Write(const Json& value, int depth) {
    switch (value.GetKind()) {
      case Json::Kind::Null:
        out += "null";
        break;
      case Json::Kind::Text:
        AppendJsonText(out, value.AsText(), ascii);
        break;
      case Json::Kind::Array: {
        // People read a row of plain values best on one line.
        bool lines =
            std::any_of(value.GetItems().begin(), value.GetItems().end(), [](auto& item) { return item.Size() > 0; });
        // Size() is 0 for plain values and empty containers: [1, 2] and [[], {}] stay on one line,
        // [[1], 2] is spread over several.
        List('[', ']', value.GetItems(), depth, lines, [&](const Json& item) { Write(item, depth + 1); });
        break;
      }
      case Json::Kind::Object:
        List('{', '}', value.GetMembers(), depth, true, [&](const Json::Member& member) {
          AppendJsonText(out, member.first, ascii);
          out += pretty ? ": " : ":";
          Write(member.second, depth + 1);
        });
        break;
      default:
        // Numbers and booleans become strings, and so do infinities and NaN; null stays bare.
        if (quoted) {
          out += '"' + ScalarText(value) + '"';
        } else if (value.IsNumber() && !std::isfinite(value.AsReal())) {
          out += "null";  // JSON has no such numbers
        } else {
          out += ScalarText(value);
        }
    }
  }

  template <class Values, class WriteOne>
  void List(char open, char close, const Values& list, int depth, bool lines, WriteOne writeOne) {
    lines = lines && pretty;
    out += open;
    for (const auto& one : list) {
      // The address tells the first item, which has no separator. When a new line follows, the
      // comma gets no blank, so no line ends in one.
      if (&one != &list.front()) out += pretty && !lines ? ", " : ",";
      if (lines) NewLine(depth + 1);
      writeOne(one);
    }
    // An empty object closes on the same line, as "{}".
    if (lines && !list.empty()) NewLine(depth);
    out += close;
  }
  void NewLine(int depth) { out.append(1, '\n').append(size_t(depth) * 2, ' '); }

  const bool ascii, quoted, pretty;
  std::string out;
};

void AppendEscape(std::string& out, unsigned unit) {
  constexpr char digits[] = "0123456789ABCDEF";
  out += "\\u";
  // Goes from the highest four bits to the lowest, so 0xE9 gives "00E9".
  for (int shift = 12; shift >= 0; shift -= 4) out += digits[unit >> shift & 15];
}

}  // namespace

// Appends the text with its quotes. `ascii` turns what lies outside ASCII into escapes.
void AppendJsonText(std::string& out, std::string_view text, bool ascii) {
  out += '"';
  for (size_t at = 0; at < text.size();) {
    unsigned char c = text[at];
    // Printable ASCII is copied byte by byte; the rest is decoded by NextCharacter, which moves
    // `at` on.
    if (c >= 0x20 && c != '"' && c != '\\' && c < 0x7F) {
      out += char(c);
      ++at;
      continue;
    }
    char32_t character = NextCharacter(text, at);
    switch (character) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      case '\b':
        out += "\\b";
        break;
      case '\f':
        out += "\\f";
        break;
      default:
        // JSON forbids bare control characters in strings, so those are escaped without `ascii`
        // too.
        if (character >= 0x20 && !ascii) {
          AppendCharacter(out, character);
        } else if (character < 0x10000) {
          AppendEscape(out, character);
        } else {
          // An escape holds 16 bits, so larger characters need a surrogate pair: 1F600 gives D83D
          // and DE00. The second half needs no subtraction, as 0x10000 has its low ten bits clear.
          AppendEscape(out, 0xD800 + ((character - 0x10000) >> 10));
          AppendEscape(out, 0xDC00 + (character & 0x3FF));
        }
    }
  }
  out += '"';
}

std::string Json::Write() const { return Writer(false, false, false).Text(*this); }
std::string Json::WritePretty() const { return Writer(false, false, true).Text(*this) + "\n"; }
std::string WriteRecordJson(const Json& value) { return Writer(true, false, false).Text(value); }
std::string WriteQuotedJson(const Json& value) { return Writer(false, true, false).Text(value); }

std::string ScalarText(const Json& value) {
  switch (value.GetKind()) {
    case Json::Kind::Bool:
      return value.AsBool() ? "true" : "false";
    case Json::Kind::Integer:
      return std::to_string(value.AsInteger());
    case Json::Kind::Real: {
      std::string text = NumberText(value.AsReal());
      // A 3.0 comes as "3" and would be read back as an integer. A point, an exponent or the
      // capitals of "Infinity" and "NaN" show that nothing is to be added.
      return text.find_first_of(".EIN") == text.npos ? text + ".0" : text;  // stays a real when it is read back
    }
    // A text gives itself; null, arrays and objects give an empty one.
    default:
      return value.AsText();
  }
}

}  // namespace engine
