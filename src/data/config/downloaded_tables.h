#pragma once
#include <string>

namespace game {

// Where the tables from the content server lie: in "DataTable", a folder for each download. Which of them counts stands
// in the store, so that a new one takes its place in one step.
struct DownloadedTables {
  static std::string Folder(const std::string& name);  // its path, with a final "/"

  // The whole download that this version of the app made, or "". After an update what the app came with is newer.
  static std::string Current();
  static void Use(const std::string& name);
  static void TakeBack();     // the one that was put to use last can't be read: the one before counts again
  static void ClearOthers();  // all but the current one

  // Downloads of earlier versions lay in "DataTable" itself. Called before the app's version is noted in the store.
  static void TakeOver();
};

}  // namespace game
