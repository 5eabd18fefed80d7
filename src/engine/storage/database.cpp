#include "engine/storage/database.h"

#include <sqlite3.h>

#include <filesystem>

#include "engine/storage/files.h"

namespace engine {
namespace {

int BindValue(sqlite3_stmt* statement, int column, const DatabaseValue& value) {
  if (auto* integer = std::get_if<int64_t>(&value)) return sqlite3_bind_int64(statement, column, *integer);
  if (auto* real = std::get_if<double>(&value)) return sqlite3_bind_double(statement, column, *real);
  if (auto* text = std::get_if<std::string>(&value))  // the caller's text outlives the run
    return sqlite3_bind_text64(statement, column, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
  return sqlite3_bind_null(statement, column);
}

DatabaseValue ReadColumn(sqlite3_stmt* statement, int column) {
  switch (sqlite3_column_type(statement, column)) {
    case SQLITE_NULL:
      return {};
    case SQLITE_INTEGER:
      return int64_t(sqlite3_column_int64(statement, column));
    case SQLITE_FLOAT:
      return sqlite3_column_double(statement, column);
  }
  auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  return std::string(text ? text : "", size_t(sqlite3_column_bytes(statement, column)));
}

}  // namespace

Database::Database(const std::string& path) {
  if (path != ":memory:") MakeFolders(std::filesystem::path(path).parent_path());
  if (sqlite3_open(path.c_str(), &handle_) != SQLITE_OK) {
    std::string reason = sqlite3_errmsg(handle_);
    sqlite3_close(handle_);
    throw DatabaseError(path + ": " + reason);
  }
  sqlite3_busy_timeout(handle_, 2000);  // for another program that has the file open
}

Database::~Database() {
  for (auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(handle_);
}

void Database::Fail() { throw DatabaseError(sqlite3_errmsg(handle_)); }

sqlite3_stmt* Database::Prepare(std::string_view sql) {
  sqlite3_stmt* statement = nullptr;
  const char* rest = nullptr;
  if (sqlite3_prepare_v2(handle_, sql.data(), int(sql.size()), &statement, &rest) != SQLITE_OK) Fail();
  std::string_view more = sql.substr(size_t(rest - sql.data()));
  if (statement && more.find_first_not_of("; \t\r\n") == more.npos) return statement;
  sqlite3_finalize(statement);
  throw DatabaseError("expected one statement: " + std::string(sql));
}

void Database::Run(std::string_view sql, const std::vector<DatabaseValue>& values,
                   const std::function<void(const std::vector<DatabaseValue>&)>& row) {
  if (std::this_thread::get_id() != owner_) throw DatabaseError("a database belongs to the thread that opened it");
  std::string key(sql);
  // A running statement is out of the list, so `row` may run the same one again.
  auto known = statements_.extract(key);
  auto done = [&](sqlite3_stmt* statement) {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    if (!statements_.emplace(std::move(key), statement).second) sqlite3_finalize(statement);
  };
  std::unique_ptr<sqlite3_stmt, decltype(done)> statement(known ? known.mapped() : Prepare(sql), done);

  if (sqlite3_bind_parameter_count(statement.get()) != int(values.size()))
    throw DatabaseError("expected another number of values: " + std::string(sql));
  for (size_t i = 0; i < values.size(); ++i)
    if (BindValue(statement.get(), int(i) + 1, values[i]) != SQLITE_OK) Fail();
  std::vector<DatabaseValue> columns;
  int result;
  while ((result = sqlite3_step(statement.get())) == SQLITE_ROW) {
    if (!row) continue;
    columns.resize(size_t(sqlite3_data_count(statement.get())));
    for (size_t i = 0; i < columns.size(); ++i) columns[i] = ReadColumn(statement.get(), int(i));
    row(columns);
  }
  if (result != SQLITE_DONE) Fail();
}

int Database::Changes() const { return sqlite3_changes(handle_); }

int Database::UserVersion() {
  int64_t version = 0;
  Run("PRAGMA user_version", {}, [&](auto& row) { version = std::get<int64_t>(row[0]); });
  return int(version);
}

// A pragma takes no bound values.
void Database::SetUserVersion(int version) { Run("PRAGMA user_version = " + std::to_string(version)); }

void Database::Transaction(const std::function<void()>& work) {
  Run("SAVEPOINT work");
  try {
    work();
    Run("RELEASE work");
  } catch (...) {
    if (!sqlite3_get_autocommit(handle_)) {  // after a full disk, say, all is rolled back already
      Run("ROLLBACK TO work");
      Run("RELEASE work");
    }
    throw;
  }
}

}  // namespace engine
