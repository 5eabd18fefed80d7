#include "engine/objects/value.h"

#include <cmath>

#include "engine/content/describe.h"
#include "engine/text/format.h"

namespace engine {

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;

bool Value::IsNone() const {
  if (auto* ref = std::get_if<AnyRef>(&data_)) return !*ref;
  return !type_;
}

bool Value::ToNumber(double& out) const {
  if (auto* f = std::get_if<float>(&data_)) {
    out = double(*f);
    return true;
  }
  if (auto* d = std::get_if<double>(&data_)) {
    out = *d;
    return true;
  }
  int64_t whole = 0;
  if (!ToInteger(whole)) return false;
  out = double(whole);
  return true;
}

bool Value::ToInteger(int64_t& out) const {
  if (auto* b = std::get_if<bool>(&data_)) {
    out = *b;
    return true;
  }
  if (auto* i = std::get_if<int32_t>(&data_)) {
    out = *i;
    return true;
  }
  if (auto* l = std::get_if<int64_t>(&data_)) {
    out = *l;
    return true;
  }
  if (auto* e = std::get_if<EnumData>(&data_)) {
    out = e->value;
    return true;
  }
  double real = 0;
  if (auto* f = std::get_if<float>(&data_))
    real = double(*f);
  else if (auto* d = std::get_if<double>(&data_))
    real = *d;
  else
    return false;
  if (std::trunc(real) != real || std::fabs(real) > 9e15) return false;
  out = int64_t(real);
  return true;
}

std::string Value::ToText() const {
  if (IsNone()) return {};
  if (auto* text = std::get_if<std::string>(&data_)) return *text;
  if (auto* item = std::get_if<EnumData>(&data_)) return item->names->Text(item->value);
  if (auto* ref = std::get_if<AnyRef>(&data_)) return ref->Get()->ToText();
  if (auto* b = std::get_if<bool>(&data_)) return *b ? "True" : "False";
  if (auto* f = std::get_if<float>(&data_)) return NumberText(*f);
  if (auto* d = std::get_if<double>(&data_)) return NumberText(*d);
  int64_t whole = 0;
  if (ToInteger(whole)) return std::to_string(whole);
  return detail::MakeTable(*type_).name;
}

bool operator==(const Value& a, const Value& b) {
  if (a.IsNone() || b.IsNone()) return a.IsNone() == b.IsNone();
  return *a.type_ == *b.type_ && a.data_ == b.data_;
}

}  // namespace engine
