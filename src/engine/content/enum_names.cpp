/*
 * Turns the text of an enumeration's declaration into a table of names and numbers at run time,
 * then looks items up by either.
 */
#include "engine/content/enum_names.h"

#include <cstdlib>
#include <stdexcept>

namespace engine {

EnumNames::EnumNames(const char* type, const char* list) : type_(type) {
  int next = 0;
  for (const char* at = list; *at;) {
    while (*at == ' ' || *at == ',' || *at == '\n') ++at;
    if (!*at) break;
    const char* begin = at;
    while (*at && *at != ',' && *at != ' ' && *at != '=') ++at;
    std::string name(begin, at);
    while (*at == ' ') ++at;
    if (*at == '=') {
      char* end = nullptr;
      // Base 0 takes decimal, hexadecimal and octal forms. Names without a value count on from
      // here: "Left = -1, Middle, Right" gives -1, 0 and 1.
      next = int(std::strtol(at + 1, &end, 0));
      while (*end == ' ') ++end;
      if (end == at + 1 || (*end && *end != ','))
        throw std::logic_error(type_ + "::" + name + ": the value is no plain number");
      at = end;
    }
    items_.push_back({std::move(name), next++});
  }
}

const EnumNames::Item* EnumNames::Find(int value) const {
  // Values that count up from 0 sit at their own index and need no search. In a list of -1, 0, 1
  // the value 0 fails this test and the loop finds it.
  if (value >= 0 && size_t(value) < items_.size() && items_[size_t(value)].value == value)
    return &items_[size_t(value)];
  for (const Item& item : items_)
    if (item.value == value) return &item;
  return nullptr;
}

const EnumNames::Item* EnumNames::Find(std::string_view name) const {
  for (const Item& item : items_)
    if (item.name == name) return &item;
  return nullptr;
}

std::string EnumNames::Text(int value) const {
  const Item* item = Find(value);
  return item ? item->name : std::to_string(value);
}

}  // namespace engine
