#pragma once
// SQLite with prepared statements and bound values: text from outside is always a value, never part of a statement.
// A database belongs to the thread that opened it.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

class DatabaseError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

using DatabaseValue = std::variant<std::monostate, int64_t, double, std::string>;

class Database {
 public:
  explicit Database(const std::string& path);  // made when missing; ":memory:" for one without a file
  ~Database();
  Database(const Database&) = delete;

  // Runs one statement; `row` sees the columns of each answer.
  void Run(std::string_view sql, const std::vector<DatabaseValue>& values = {},
           const std::function<void(const std::vector<DatabaseValue>&)>& row = {});
  int Changes() const;  // rows that the last insert, update or delete touched
  int UserVersion();
  void SetUserVersion(int version);
  // Savepoints nest; an exception out of `work` rolls back to where it began and goes on upwards.
  void Transaction(const std::function<void()>& work);

 private:
  sqlite3_stmt* Prepare(std::string_view sql);
  [[noreturn]] void Fail();
  sqlite3* handle_ = nullptr;
  std::unordered_map<std::string, sqlite3_stmt*> statements_;  // those that don't run now
  std::thread::id owner_ = std::this_thread::get_id();
};

}  // namespace engine
