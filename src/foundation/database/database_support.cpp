#include "foundation/database/database_support.h"

#include "foundation/logging/assert.h"
#include "foundation/threading/looper.h"

namespace game {

using namespace engine;

DatabaseSupport::DatabaseSupport(std::string databasePath, int version)
    : databasePath_(std::move(databasePath)), newVersion_(version) {
  Assert::HasText(databasePath_, "databasePath");
  Assert::IsTrue(version > 0, "Version must be >= 1, was {0}", version);
}

Database& DatabaseSupport::OpenWritableDatabase() {
  if (database_) {
    CheckThread();
    return *database_;
  }
  Assert::State(!initing_, "OpenWritableDatabase called recursively");
  initing_ = true;
  openThreadId_ = BlThread::CurrentThreadId();
  try {
    database_ = std::make_shared<Database>(databasePath_);
    if (const int version = database_->UserVersion(); version != newVersion_) {
      database_->Transaction([&] {
        if (version == 0)
          OnCreate(*database_);
        else
          OnUpgrade(*database_, version, newVersion_);
        database_->SetUserVersion(newVersion_);
      });
    }
    OnOpen(*database_);
  } catch (...) {
    database_.reset();
    openThreadId_ = -1;
    initing_ = false;
    throw;
  }
  initing_ = false;
  return *database_;
}

void DatabaseSupport::Close() {
  Assert::State(!initing_, "Closing during initing");
  if (!database_) return;
  CheckThread();
  database_.reset();
  openThreadId_ = -1;
}

void DatabaseSupport::CheckThread() const {
  Assert::State(BlThread::CurrentThreadId() == openThreadId_, "Trying to use opened database on different thread");
}

}  // namespace game
