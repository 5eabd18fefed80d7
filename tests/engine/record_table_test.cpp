/*
 * Takes one record type through an SQLite table in memory: create, save, load, change, count and
 * delete. Letter::Describe names the columns once, and both the SQL and the rows follow from it.
 */
#include "engine/storage/record_table.h"

#include <gmock/gmock.h>

#include "engine/support.h"

using namespace engine;

namespace {

struct Letter {
  std::string id;
  int64_t ticks = 5;
  std::string to = "nobody";
  std::optional<std::string> payload;
  bool read = false;
  float weight = 0.1f;
  int serverTime = 7;  // not stored
  // The order of these calls is the order of the columns, and a modifier such as NotNull belongs
  // to the field named just before it.
  void Describe(Fields& f) {
    f("id", id).PrimaryKey(true)("datetime", ticks)("to", to).NotNull()("payload", payload)("read", read);
    f("weight", weight);
  }
  // Compares serverTime too. A loaded letter equals the saved one only while both have its default
  // of 7.
  friend bool operator==(const Letter&, const Letter&) = default;
};

}  // namespace

TEST(RecordTable, RowsHoldRecords) {
  Database database(":memory:");
  RecordTable<Letter> inbox("inbox");
  inbox.Create(database);
  // Creating a table that exists already must do no harm.
  inbox.Create(database);
  std::string form;
  database.Run("SELECT sql FROM sqlite_master WHERE type = 'table'", {},
               [&](auto& row) { form = std::get<std::string>(row[0]); });
  EXPECT_EQ(form,
            "CREATE TABLE \"inbox\" (\"id\" varchar(36) primary key not null, \"datetime\" bigint, "
            "\"to\" varchar not null, \"payload\" varchar, \"read\" integer, \"weight\" float)");

  Letter letter{.id = "00000000-0000-0000-0000-000000000000", .ticks = INT64_MAX, .payload = "", .read = true};
  EXPECT_TRUE(inbox.Save(database, letter));
  EXPECT_THAT(letter.id, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_EQ(inbox.Load(database, letter.id), letter);

  letter.payload.reset();
  letter.weight = 2;
  // The id is known by now, so this replaces the row: LoadAll below finds two letters, not three.
  EXPECT_TRUE(inbox.Save(database, letter));
  Letter second;
  second.to = "小狐狸";
  inbox.Save(database, second);
  EXPECT_THAT(inbox.LoadAll(database), testing::UnorderedElementsAre(letter, second));

  EXPECT_TRUE(inbox.Delete(database, letter.id));
  EXPECT_FALSE(inbox.Delete(database, letter.id));
  EXPECT_EQ(inbox.Load(database, letter.id), std::nullopt);
  EXPECT_EQ(inbox.CountAll(database), 1);
  EXPECT_EQ(inbox.DeleteAll(database), 1);
}
