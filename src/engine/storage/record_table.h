#pragma once
// Described records as rows of a database table: the fields are the columns, in their order. A text with an automatic
// key is a GUID, which a record that has none gets when it is saved.
#include "engine/content/describe.h"
#include "engine/storage/database.h"

namespace engine {

class AnyRecordTable {
 public:
  AnyRecordTable(std::string name, const FieldTable& fields);
  void Create(Database&) const;  // when it is missing
  int CountAll(Database&) const;
  bool Delete(Database&, const DatabaseValue& key) const;  // true when there was one
  int DeleteAll(Database&) const;                          // how many there were

 protected:
  bool Write(Database&, void* record) const;
  void Read(Database&, const std::string& condition, const std::vector<DatabaseValue>& values,
            const std::function<void*()>& newRecord) const;
  std::string table_, columns_, keyCondition_;
  const FieldTable& fields_;
};

template <class T>
class RecordTable : public AnyRecordTable {
 public:
  explicit RecordTable(std::string name) : AnyRecordTable(std::move(name), TypeOf<T>().fields()) {}

  std::optional<T> Load(Database& database, const DatabaseValue& key) const {
    std::optional<T> record;
    Read(database, keyCondition_, {key}, [&] { return &record.emplace(); });
    return record;
  }
  std::vector<T> LoadAll(Database& database) const {
    std::vector<T> records;
    Read(database, "", {}, [&] { return &records.emplace_back(); });
    return records;
  }
  // Inserts, or replaces the one with the same key. True when a row was written.
  bool Save(Database& database, T& record) const { return Write(database, &record); }
};

}  // namespace engine
