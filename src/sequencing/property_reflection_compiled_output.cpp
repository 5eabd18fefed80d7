/*
 * Keeps one process-wide table of bound members, reachable by name and by key. Add fills both
 * maps, Find walks from a class up through its bases, and Get serves the key that a property has
 * stored.
 */
#include "sequencing/property_reflection_compiled_output.h"

#include <cstdio>
#include <cstdlib>
#include <map>
#include <unordered_map>

namespace sequencing {

namespace {

struct JumpTable {
  std::map<std::string, PropertyReflectionCompiledOutput::Row, std::less<>> byName;
  std::unordered_map<uint64_t, const PropertyReflectionCompiledOutput::Row*> byKey;
};
JumpTable& Table() {  // complete before main begins
  // Made on the first call, so static initialisers can add rows in whatever order they run.
  static auto* table = new JumpTable;
  return *table;
}

}  // namespace

void PropertyReflectionCompiledOutput::Add(Row row) {
  auto [place, isNew] = Table().byName.emplace(row.name, row);
  // byKey points into byName, whose nodes std::map never moves, so a row must not be erased.
  if (isNew && Table().byKey.emplace(row.key, &place->second).second) return;
  std::fprintf(stderr, "the member %s or its key is bound twice\n", row.name.c_str());
  std::abort();
}

const PropertyReflectionCompiledOutput::Row* PropertyReflectionCompiledOutput::Find(const engine::ClassInfo& type,
                                                                                    std::string_view member) {
  for (const engine::ClassInfo* c = &type; c; c = c->Base()) {
    auto found = Table().byName.find(c->Name() + "." + std::string(member));
    if (found != Table().byName.end()) return &found->second;
  }
  return nullptr;
}

const PropertyReflectionCompiledOutput::Row& PropertyReflectionCompiledOutput::Get(uint64_t key) {
  return *Table().byKey.at(key);
}
size_t PropertyReflectionCompiledOutput::Count() { return Table().byName.size(); }

}  // namespace sequencing
