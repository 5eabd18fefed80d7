#include "engine/storage/record_table.h"

#include "engine/storage/digest.h"

namespace engine {
namespace {

const char* ColumnType(const Field& field) {
  const Type& type = field.type->kind == TypeKind::Optional ? *field.type->item : *field.type;
  switch (type.kind) {
    case TypeKind::Bool:
    case TypeKind::Int16:
    case TypeKind::Int32:
    case TypeKind::Enum:
      return "integer";
    case TypeKind::Int64:
      return "bigint";
    case TypeKind::Float:
    case TypeKind::Double:
      return "float";
    case TypeKind::Text:
      return field.automatic ? "varchar(36)" : "varchar";
    default:
      throw std::logic_error("a database has no column for " + field.name + ", a " + type.Text());
  }
}

DatabaseValue ToColumn(const Type& type, void* at) {
  switch (type.kind) {
    case TypeKind::Optional:
      return type.count(at) ? ToColumn(*type.item, type.at(at, 0)) : DatabaseValue();
    case TypeKind::Bool:
      return int64_t(*static_cast<bool*>(at));
    case TypeKind::Int16:
      return int64_t(*static_cast<int16_t*>(at));
    case TypeKind::Int64:
      return *static_cast<int64_t*>(at);
    case TypeKind::Float:
      return double(*static_cast<float*>(at));
    case TypeKind::Double:
      return *static_cast<double*>(at);
    case TypeKind::Text:
      return *static_cast<std::string*>(at);
    default:
      return int64_t(*static_cast<int32_t*>(at));
  }
}

// A column that holds something else, or nothing, leaves the member's default.
void FromColumn(const DatabaseValue& value, const Type& type, void* at) {
  if (type.kind == TypeKind::Optional) {
    type.resize(at, value.index() ? 1 : 0);
    if (value.index()) FromColumn(value, *type.item, type.at(at, 0));
  } else if (type.kind == TypeKind::Text) {
    if (auto* text = std::get_if<std::string>(&value)) *static_cast<std::string*>(at) = *text;
  } else if (type.kind == TypeKind::Float || type.kind == TypeKind::Double) {
    auto* real = std::get_if<double>(&value);
    if (!real) return;
    if (type.kind == TypeKind::Float)
      *static_cast<float*>(at) = float(*real);
    else
      *static_cast<double*>(at) = *real;
  } else if (auto* integer = std::get_if<int64_t>(&value)) {
    switch (type.kind) {
      case TypeKind::Bool:
        *static_cast<bool*>(at) = *integer != 0;
        break;
      case TypeKind::Int16:
        *static_cast<int16_t*>(at) = int16_t(*integer);
        break;
      case TypeKind::Int64:
        *static_cast<int64_t*>(at) = *integer;
        break;
      default:
        *static_cast<int32_t*>(at) = int32_t(*integer);
    }
  }
}

}  // namespace

AnyRecordTable::AnyRecordTable(std::string name, const FieldTable& fields)
    : table_("\"" + name + "\""), fields_(fields) {
  for (const Field& field : fields_.fields) {
    columns_ += (columns_.empty() ? "\"" : ", \"") + field.name + "\"";
    if (field.primaryKey) keyCondition_ = " WHERE \"" + field.name + "\" = ?";
  }
}

void AnyRecordTable::Create(Database& database) const {
  std::string columns;
  for (const Field& field : fields_.fields) {
    columns += (columns.empty() ? "\"" : ", \"") + field.name + "\" " + ColumnType(field);
    if (field.primaryKey) columns += " primary key";
    if (field.primaryKey || field.notNull) columns += " not null";
  }
  database.Run("CREATE TABLE IF NOT EXISTS " + table_ + " (" + columns + ")");
}

int AnyRecordTable::CountAll(Database& database) const {
  int64_t count = 0;
  database.Run("SELECT count(*) FROM " + table_, {}, [&](auto& row) { count = std::get<int64_t>(row[0]); });
  return int(count);
}

bool AnyRecordTable::Delete(Database& database, const DatabaseValue& key) const {
  database.Run("DELETE FROM " + table_ + keyCondition_, {key});
  return database.Changes() > 0;
}

int AnyRecordTable::DeleteAll(Database& database) const {
  database.Run("DELETE FROM " + table_);
  return database.Changes();
}

bool AnyRecordTable::Write(Database& database, void* record) const {
  std::string marks;
  std::vector<DatabaseValue> values;
  for (const Field& field : fields_.fields) {
    void* at = static_cast<char*>(record) + field.offset;
    if (field.automatic && field.type->kind == TypeKind::Text) {
      auto& guid = *static_cast<std::string*>(at);
      if (guid.find_first_not_of("0-") == guid.npos) guid = NewGuid();
    }
    marks += marks.empty() ? "?" : ", ?";
    values.push_back(ToColumn(*field.type, at));
  }
  database.Run("INSERT OR REPLACE INTO " + table_ + " (" + columns_ + ") VALUES (" + marks + ")", values);
  return database.Changes() > 0;
}

void AnyRecordTable::Read(Database& database, const std::string& condition, const std::vector<DatabaseValue>& values,
                          const std::function<void*()>& newRecord) const {
  database.Run("SELECT " + columns_ + " FROM " + table_ + condition, values, [&](auto& row) {
    auto* record = static_cast<char*>(newRecord());
    for (size_t i = 0; i < row.size(); ++i)
      FromColumn(row[i], *fields_.fields[i].type, record + fields_.fields[i].offset);
  });
}

}  // namespace engine
