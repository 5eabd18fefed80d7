#pragma once
// Tables of texts by key. A digest beside each value shows whether it was edited outside the app.
#include <optional>
#include <string>

#include "engine/storage/record_table.h"
#include "foundation/util/crypto_utils.h"
#include "foundation/util/pair.h"
#include "foundation/util/string_utils.h"

namespace game {

struct KeyValueHashDto {
  std::string Key;
  std::optional<std::string> Value, Hash;
  void Describe(engine::Fields& f) { f("key", Key).PrimaryKey()("value", Value)("redherring", Hash); }
  std::string ToText() const {
    return engine::Format("[KeyValueHashDto: Key={0}, Value={1}, Hash={2}]", Key, Value, Hash);
  }
};

struct IdentityDto {
  std::optional<int> Id;
  void Describe(engine::Fields& f) { f("id", Id).PrimaryKey(); }
};

template <class E>  // derived from KeyValueHashDto
class KeyValueHashDao : public engine::RecordTable<E> {
 public:
  KeyValueHashDao(std::string table, std::string hashSuffix)  // the suffix is the owner's secret
      : engine::RecordTable<E>(std::move(table)), hashSuffix_(std::move(hashSuffix)) {}

  bool Put(engine::Database& database, std::string key, std::optional<std::string> value) const {
    E record;
    record.Key = std::move(key);
    record.Hash = CreateHash(value);
    record.Value = std::move(value);
    return this->Save(database, record);
  }

  // With the verdict on the value, when it is asked for.
  using engine::RecordTable<E>::Load;
  std::optional<Pair<E, std::optional<bool>>> Load(engine::Database& database, const std::string& key,
                                                   bool checkHash) const {
    std::optional<E> record = Load(database, key);
    if (!record) return std::nullopt;
    std::optional<bool> intact;
    if (checkHash) {
      const std::optional<std::string> hash = CreateHash(record->Value);
      intact = !hash || hash == record->Hash;
    }
    return Pair<E, std::optional<bool>>{std::move(*record), intact};
  }

  std::optional<std::string> CreateHash(const std::optional<std::string>& value) const {
    if (!value || !StringUtils::HasText(*value)) return std::nullopt;
    return CryptoUtils::Sha1(*value + hashSuffix_);
  }

 private:
  std::string hashSuffix_;
};

}  // namespace game
