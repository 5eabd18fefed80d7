#pragma once
// One SQLite file with a schema version. It opens when it is first used and then belongs to that thread until it is
// closed; its owner closes it after a while without work.
#include <memory>
#include <string>
#include <type_traits>

#include "engine/storage/record_table.h"
#include "foundation/logging/assert.h"

namespace game {

// Unused in this edition.
class DatabaseSupport {
 public:
  DatabaseSupport(std::string databasePath, int version);  // from 1 on; touches no file yet
  virtual ~DatabaseSupport() = default;
  DatabaseSupport(const DatabaseSupport&) = delete;

  const std::string& DatabasePath() const { return databasePath_; }
  engine::Database& OpenWritableDatabase();  // creates or upgrades the schema first when it has another version
  void Close();

  // Gives what `function` gives. When it throws, the file keeps nothing of what it wrote.
  template <class F>
  auto ExecuteInTransaction(F function, bool closeDatabaseOnFinish = false) {
    using Result = std::invoke_result_t<F, engine::Database&>;
    Assert::State(!(closeDatabaseOnFinish && initing_), "Closing during initing");
    engine::Database& database = OpenWritableDatabase();
    const std::shared_ptr<engine::Database> keep = database_;  // `function` may close it
    struct Closing {
      DatabaseSupport* support;
      ~Closing() {
        if (support) support->Close();
      }
    } closing{closeDatabaseOnFinish ? this : nullptr};
    if constexpr (std::is_void_v<Result>) {
      database.Transaction([&] { function(database); });
    } else {
      Result result{};
      database.Transaction([&] { result = function(database); });
      return result;
    }
  }

 protected:
  virtual void OnCreate(engine::Database& database) = 0;                                   // in an empty file
  virtual void OnUpgrade(engine::Database& database, int oldVersion, int newVersion) = 0;  // from a newer one, too
  virtual void OnOpen(engine::Database&) {}

 private:
  void CheckThread() const;

  const std::string databasePath_;
  const int newVersion_;
  std::shared_ptr<engine::Database> database_;
  int openThreadId_ = -1;  // -1 while closed
  bool initing_ = false;
};

}  // namespace game
