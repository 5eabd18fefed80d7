#include "data/config/table.h"

#include <cstring>

#include "engine/content/fields_json.h"

namespace game {

bool TableData::Read(const engine::Json& rows, const RowType& type, bool strictNames, const Fault& fault) {
  const engine::FieldTable& fields = type.fields();
  size_t count = rows.IsArray() ? rows.Size() : 1;
  size_t row = 0;
  engine::ReadOptions options;
  options.strictNumbers = true;
  options.strictNames = strictNames;
  options.fault = [&](int line, const std::string& place, const std::string& reason) {
    std::string where = fields.name + (rows.IsArray() ? "[" + std::to_string(row) + "]" : "");
    fault(line, place.empty() ? where : where + "." + place, reason);
  };

  rows_ = {type.make(count), type.end};
  List_Datas.reserve(count);
  bool good = true;
  for (; row < count; ++row) {
    const engine::Json& json = rows.IsArray() ? rows[row] : rows;
    void* at = static_cast<char*>(rows_.get()) + row * type.size;
    List_Datas.push_back(at);
    if (json.IsObject()) {
      good &= engine::ReadFields(json, fields, at, options);
    } else {
      options.fault(json.Line(), "", "expected an object");
      good = false;
    }
  }
  if (!good || !rows.IsArray()) return good;

  auto column = [&](const char* name) {
    return [offset = fields.Find(name)->offset](void* at) {
      int number;
      std::memcpy(&number, static_cast<char*>(at) + offset, sizeof number);
      return number;
    };
  };
  auto id = column("Id");
  Dic_Datas.reserve(count);
  for (row = 0; row < count; ++row) {
    // In a download the last one counts. An author never means it.
    const bool isNew = Dic_Datas.insert_or_assign(id(List_Datas[row]), List_Datas[row]).second;
    if (!isNew && strictNames) options.fault(rows[row].Line(), "Id", "this id is given twice");
  }
  if (!type.group) return true;
  auto group = column(type.group);
  for (void* at : List_Datas) Dic_Type_Datas[group(at)].push_back(at);
  return true;
}

}  // namespace game
