#pragma once
// JSON documents as plain values. Objects keep the order of their members; integers and reals stay apart; every value
// knows its line. Numbers and text never depend on the locale.
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// What is wrong with a document, and where: "line 12, column 5: …".
class JsonError : public std::runtime_error {
 public:
  JsonError(int line, int column, const std::string& reason);
  int line, column;
};

class Json {
 public:
  enum class Kind : uint8_t { Null, Bool, Integer, Real, Text, Array, Object };
  using Member = std::pair<std::string, Json>;
  using Items = std::vector<Json>;
  using Members = std::vector<Member>;

  Json() = default;  // null
  Json(std::nullptr_t) {}
  template <std::integral T>
  Json(T v) : kind_(std::same_as<T, bool> ? Kind::Bool : Kind::Integer), integer_(int64_t(v)) {}
  Json(double v) : kind_(Kind::Real), real_(v) {}
  Json(float v);  // by its decimal digits: 0.1f is written as 0.1
  Json(const char* v) : Json(std::string(v)) {}
  Json(std::string_view v) : Json(std::string(v)) {}
  Json(std::string v);
  Json(Items v);
  Json(Members v);
  static Json NewArray() { return Json(Items{}); }
  static Json NewObject() { return Json(Members{}); }
  Json(const Json&);
  Json(Json&&) noexcept;
  Json& operator=(Json) noexcept;
  ~Json();

  // Comments and trailing commas are allowed. Of members with one name the last counts. Integers beyond 64 bits become
  // reals. Throws JsonError; nesting deeper than 200 is an error.
  static Json Parse(std::string_view text, uint16_t source = 0);

  Kind GetKind() const { return kind_; }
  int Line() const { return line_; }  // 1-based; 0 when it was not parsed
  // The number that Parse was given for its document: values of several files are laid over one another.
  uint16_t Source() const { return source_; }
  bool IsNull() const { return kind_ == Kind::Null; }
  bool IsBool() const { return kind_ == Kind::Bool; }
  bool IsInteger() const { return kind_ == Kind::Integer; }
  bool IsNumber() const { return kind_ == Kind::Integer || kind_ == Kind::Real; }
  bool IsText() const { return kind_ == Kind::Text; }
  bool IsArray() const { return kind_ == Kind::Array; }
  bool IsObject() const { return kind_ == Kind::Object; }

  // The fallback is returned for every other kind. AsInteger takes a real only when it is whole.
  bool AsBool(bool fallback = false) const;
  int64_t AsInteger(int64_t fallback = 0) const;
  double AsReal(double fallback = 0) const;
  const std::string& AsText() const;  // "" for every other kind
  std::string AsText(std::string_view fallback) const;

  const Items& GetItems() const;      // empty for every other kind
  const Members& GetMembers() const;  // empty for every other kind
  Items& GetItems();                  // makes a null an array
  Members& GetMembers();              // makes a null an object
  size_t Size() const;                // items or members

  // A missing member or item reads as a null that lives for ever.
  const Json& operator[](std::string_view name) const;
  const Json& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
  const Json& operator[](size_t index) const;
  const Json& operator[](int index) const { return (*this)[size_t(index)]; }
  const Json* Find(std::string_view name) const;
  Json* Find(std::string_view name);
  bool Has(std::string_view name) const { return Find(name) != nullptr; }
  Json& Set(std::string_view name, Json value);  // replaces in place or appends; makes a null an object
  Json& Add(Json value);                         // makes a null an array
  bool Remove(std::string_view name);

  // Compact and exact: 1 and 1.0 stay apart, reals are the shortest text that reads back.
  std::string Write() const;
  std::string WritePretty() const;                   // two spaces, for people
  friend bool operator==(const Json&, const Json&);  // the same value, whatever its line

 private:
  friend class JsonBuilder;
  Kind kind_ = Kind::Null;
  uint16_t source_ = 0;
  int line_ = 0;
  union {
    int64_t integer_ = 0;  // booleans too
    double real_;
    std::string* text_;
    Items* items_;
    Members* members_;
  };
};

// Appends `text` in quotes. With `ascii` every other character becomes \uXXXX in upper-case hexadecimal digits.
void AppendJsonText(std::string& out, std::string_view text, bool ascii);

// The stored forms of the game. Records: plain numbers, text beyond ASCII as \uXXXX. Quoted: every scalar, numbers and
// booleans included, as a text.
std::string WriteRecordJson(const Json&);
std::string WriteQuotedJson(const Json&);
// A scalar as the quoted form has it, whether it was quoted or bare: "12", "true"; "" for null, arrays and objects.
std::string ScalarText(const Json&);

}  // namespace engine
