#pragma once
// ENUM(Lane, Left = -1, Middle, Right) declares an enumeration together with its names; values are plain numbers.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class EnumNames {
 public:
  struct Item {
    std::string name;
    int value;
  };
  EnumNames(const char* type, const char* list);  // the text between the braces of the declaration
  const std::string& Type() const { return type_; }
  const std::vector<Item>& Items() const { return items_; }
  const Item* Find(int value) const;
  const Item* Find(std::string_view name) const;
  std::string Text(int value) const;  // the number when it has no name

 private:
  std::string type_;
  std::vector<Item> items_;
};

template <class E>
std::string NameOf(E value) {
  return NamesOf(value).Text(int(value));
}
template <class E>
std::optional<E> EnumValue(std::string_view name) {
  const EnumNames::Item* item = NamesOf(E{}).Find(name);
  return item ? std::optional<E>(E(item->value)) : std::nullopt;
}

}  // namespace engine

#define ENUM(Name, ...)                                          \
  enum class Name : int { __VA_ARGS__ };                         \
  inline const ::engine::EnumNames& NamesOf(Name) {              \
    static const ::engine::EnumNames names(#Name, #__VA_ARGS__); \
    return names;                                                \
  }
