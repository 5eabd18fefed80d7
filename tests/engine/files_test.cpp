#include "engine/storage/files.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <thread>

#include "engine/support.h"

using namespace engine;
using namespace std::string_literals;
using testing::ElementsAre;
using testing::HasSubstr;

// Some disks have no hard links.
static bool hasLinks = true;
extern "C" int link(const char* from, const char* to) noexcept {
  if (hasLinks) return linkat(AT_FDCWD, from, AT_FDCWD, to, 0);
  errno = EPERM;
  return -1;
}

TEST(Files, AWriteKeepsTheLastGoodContentBesideTheFile) {
  for (bool links : {true, false}) {
    SCOPED_TRACE(links);
    hasLinks = links;
    TempFolder folder;
    std::string path = folder / "new/deep/save";
    for (auto text : {"zero", "one", "two"}) ASSERT_TRUE(WriteFileSafely(path, text));
    EXPECT_EQ(ReadFile(path), "two");
    EXPECT_EQ(ReadFile(path + ".bak"), "one");
    EXPECT_THAT(ListFiles(folder.path, true), ElementsAre("new/deep/save", "new/deep/save.bak"));

    ASSERT_TRUE(WriteFileSafely(path, "three", Old::Drop));
    EXPECT_THAT(ListFiles(folder / "new/deep"), ElementsAre("save"));
  }
  hasLinks = true;
}

TEST(Files, WhatCantBeReadIsSetAsideAndTheBackupServes) {
  TempFolder folder;
  std::string path = folder / "save";
  auto whole = [](std::string_view text) {
    if (text.empty()) throw std::runtime_error("empty");
    return text.starts_with("good");
  };
  WriteFileSafely(path, "good 1");
  WriteFileSafely(path, "bad 2");
  ErrorLines errors;
  EXPECT_EQ(ReadFileSafely(path, whole), "good 1");
  EXPECT_THAT(errors.text, HasSubstr("save.damaged-1"));

  WriteFileSafely(path, "");
  EXPECT_EQ(ReadFileSafely(path, whole), "good 1");
  WriteFileSafely(path + ".bak", "bad 3", Old::Drop);
  EXPECT_EQ(ReadFileSafely(path, whole), std::nullopt);
  EXPECT_EQ(ReadFile(path + ".damaged-1"), "bad 2");
  EXPECT_EQ(ReadFile(path + ".damaged-2"), "");
  EXPECT_EQ(ReadFile(path + ".damaged-3"), "bad 3");

  WriteFileSafely(path, "good 4");
  WriteFileSafely(folder / "save2", "another file");
  EXPECT_TRUE(DeleteFileSafely(path));
  EXPECT_THAT(ListFiles(folder.path), ElementsAre("save2"));
}

TEST(Files, AFailedWriteIsReportedAndLeavesNothing) {
  TempFolder folder;
  WriteFileSafely(folder / "file", "x");
  ErrorLines errors;
  EXPECT_FALSE(WriteFileSafely(folder / "file/below", "y"));
  EXPECT_THAT(errors.text, HasSubstr("file/below"));
  MakeFolders(folder / "taken");
  EXPECT_FALSE(WriteFileSafely(folder / "taken", "y"));
  { NewFile(folder / "file").Write("given up"); }
  EXPECT_EQ(ReadFile(folder / "file"), "x");
  EXPECT_THAT(ListFiles(folder.path), ElementsAre("file"));
}

TEST(Files, AFolderInTheWayOfTheTemporaryFileIsPassedBy) {
  TempFolder folder;
  MakeFolders(folder / "save.new-1");
  EXPECT_TRUE(WriteFileSafely(folder / "save", "x"));
  EXPECT_EQ(ReadFile(folder / "save"), "x");
  EXPECT_TRUE(FolderExists(folder / "save.new-1"));
}

TEST(Files, WritersOfOneFileDontMix) {
  TempFolder folder;
  std::string path = folder / "save";
  std::atomic<int> failed = 0;
  std::vector<std::thread> writers;
  for (char c = 'a'; c < 'e'; ++c)
    writers.emplace_back([&, c] {
      for (int i = 0; i < 25; ++i) {
        std::string mine(20'000 + size_t(c) * 10, c);
        if (!WriteFileSafely(path, mine)) ++failed;
        auto read = ReadFile(path);
        if (!read || read->empty() || *read != std::string(20'000 + size_t(read->front()) * 10, read->front()))
          ++failed;
      }
    });
  for (auto& writer : writers) writer.join();
  EXPECT_EQ(failed, 0);
  EXPECT_THAT(ListFiles(folder.path), ElementsAre("save", "save.bak"));
}

TEST(Files, OnlyPlainNamesCountAsPlain) {
  for (auto name : {"ver.txt", "DefaultGridConfiguration.json", "a-b_C.9"}) EXPECT_TRUE(IsPlainFileName(name)) << name;
  for (auto name : {"", ".", "..", ".hidden", "a/b", "..\\b", "a b", "表", "C:x"})
    EXPECT_FALSE(IsPlainFileName(name)) << name;
  EXPECT_FALSE(IsPlainFileName("a\0b"s));
}
