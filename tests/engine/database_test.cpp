#include "engine/storage/database.h"

#include <gmock/gmock.h>

#include "engine/support.h"

using namespace engine;
using namespace std::string_literals;
using testing::ElementsAre;

namespace {

std::vector<std::string> Names(Database& database) {
  std::vector<std::string> names;
  database.Run("SELECT name FROM friend ORDER BY name", {},
               [&](auto& row) { names.push_back(std::get<std::string>(row[0])); });
  return names;
}

}  // namespace

TEST(Database, ValuesComeBackAsTheyWereAndAreNeverSql) {
  Database database(":memory:");
  database.Run("CREATE TABLE t (a, b, c, d)");
  std::vector<DatabaseValue> values{INT64_MIN, 0.1, "x'); DROP TABLE t; --\0小"s, {}}, read;
  database.Run("INSERT INTO t VALUES (?, ?, ?, ?)", values);
  EXPECT_EQ(database.Changes(), 1);
  database.Run("SELECT * FROM t;\n", {}, [&](auto& row) { read = row; });
  EXPECT_EQ(read, values);
}

TEST(Database, RefusesWhatIsNotOneWholeStatement) {
  Database database(":memory:");
  database.Run("CREATE TABLE friend (name varchar NOT NULL)");
  EXPECT_THROW(database.Run("DELETE FROM friend; DROP TABLE friend"), DatabaseError);
  EXPECT_THROW(database.Run(""), DatabaseError);
  EXPECT_THROW(database.Run("INSERT INTO friend VALUES (?)"), DatabaseError);
  EXPECT_THROW(database.Run("INSERT INTO friend VALUES (?)", {{}}), DatabaseError) << "not null";
  std::thread([&] { EXPECT_THROW(database.UserVersion(), DatabaseError); }).join();
}

TEST(Database, AStatementMayRunInsideItself) {
  Database database(":memory:");
  database.Run("CREATE TABLE friend (name)");
  for (auto name : {"a", "b"}) database.Run("INSERT INTO friend VALUES (?)", {name});
  int rows = 0;
  database.Run("SELECT * FROM friend", {},
               [&](auto&) { database.Run("SELECT * FROM friend", {}, [&](auto&) { ++rows; }); });
  EXPECT_EQ(rows, 4);
}

TEST(Database, ATransactionIsWholeOrNothing) {
  TempFolder folder;
  auto add = [](Database& d, const char* name) { d.Run("INSERT INTO friend VALUES (?)", {name}); };
  {
    Database database(folder / "new/friends.db");
    database.Run("CREATE TABLE friend (name)");
    database.SetUserVersion(3);
    database.Transaction([&] {
      add(database, "kept");
      EXPECT_THROW(database.Transaction([&] {
        add(database, "inner");
        throw std::runtime_error("no");
      }),
                   std::runtime_error);
    });
    EXPECT_THROW(database.Transaction([&] {
      database.Transaction([&] { add(database, "lost with the outer one"); });
      add(database, "outer");
      database.Run("no sql");
    }),
                 DatabaseError);
    add(database, "after");
  }
  Database database(folder / "new/friends.db");
  EXPECT_EQ(database.UserVersion(), 3);
  EXPECT_THAT(Names(database), ElementsAre("after", "kept"));
  EXPECT_THROW(Database bad(folder.path), DatabaseError);
}
