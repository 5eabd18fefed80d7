#pragma once
// Configuration tables: GameItemsDataMgr::Find(id) gives a row, List() all of them in their order, OfType(group) those
// of one group. Before a table is loaded they give null or nothing. Rows may be changed until the next load replaces
// the table; rows of earlier loads stay where they are.
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/content/describe.h"

namespace engine {
class Json;
}

namespace game {

// Lists of [item id, count] are rewards; one such pair is a price.
using ItemPair = std::vector<int>;
using ItemPairs = std::vector<ItemPair>;

// What the tables have in common, so that 73 of them cost one piece of code.
struct RowType {
  const engine::FieldTable& (*fields)();
  void* (*make)(size_t count);
  void (*end)(void* rows);
  size_t size;
  const char* group;  // the column that groups the rows, if any
};

// One load of a table.
class TableData {
 public:
  using Fault = std::function<void(int line, const std::string& place, const std::string& reason)>;

  std::vector<void*> List_Datas;
  std::unordered_map<int, void*> Dic_Datas;                    // of several rows with one id the last
  std::unordered_map<int, std::vector<void*>> Dic_Type_Datas;  // by the group column

  // From a list of rows, or from one record. False when something doesn't fit.
  bool Read(const engine::Json& rows, const RowType& type, bool strictNames, const Fault& fault);

 private:
  std::unique_ptr<void, void (*)(void*)> rows_{nullptr, nullptr};
};

template <class Row>
class RowList {
 public:
  class Iterator {
   public:
    explicit Iterator(void* const* at) : at_(at) {}
    Row& operator*() const { return *static_cast<Row*>(*at_); }
    Iterator& operator++() {
      ++at_;
      return *this;
    }
    bool operator!=(const Iterator& other) const { return at_ != other.at_; }

   private:
    void* const* at_;
  };

  explicit RowList(const std::vector<void*>* rows) {
    if (rows) {
      begin_ = rows->data();
      size_ = rows->size();
    }
  }
  Iterator begin() const { return Iterator(begin_); }
  Iterator end() const { return Iterator(begin_ + size_); }
  size_t size() const { return size_; }
  bool empty() const { return size_ == 0; }
  Row& operator[](size_t index) const { return *static_cast<Row*>(begin_[index]); }

 private:
  void* const* begin_ = nullptr;
  size_t size_ = 0;
};

template <class Row>
class Table {
 public:
  static Row* Find(int id) {
    if (!m_ins) return nullptr;
    auto found = m_ins->Dic_Datas.find(id);
    return found == m_ins->Dic_Datas.end() ? nullptr : static_cast<Row*>(found->second);
  }
  static RowList<Row> List() { return RowList<Row>(m_ins ? &m_ins->List_Datas : nullptr); }
  template <class Group>
  static RowList<Row> OfType(Group group) {
    if (!m_ins) return RowList<Row>(nullptr);
    auto found = m_ins->Dic_Type_Datas.find(int(group));
    return RowList<Row>(found == m_ins->Dic_Type_Datas.end() ? nullptr : &found->second);
  }

  static inline TableData* m_ins = nullptr;  // the last load, null before the first
};

// A table that is one record: Get() gives it, or its defaults while it isn't loaded.
template <class Record>
class RecordTable {
 public:
  static const Record& Get() {
    static const Record defaults;
    return m_ins ? *static_cast<const Record*>(m_ins->List_Datas[0]) : defaults;
  }
  static inline TableData* m_ins = nullptr;
};

}  // namespace game
