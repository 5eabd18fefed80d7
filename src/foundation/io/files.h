#pragma once
// The device's files as the common library's services use them.
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "engine/platform/date_time.h"
#include "engine/text/json.h"

namespace game {

// Failures throw std::filesystem::filesystem_error; only a missing target of Delete is none.
class BlFile {
 public:
  static bool Exists(const std::string& path);
  static bool Delete(const std::string& path);                                  // false when there was none
  static void Copy(const std::string& source, const std::string& destination);  // never over an existing file
  static engine::DateTime GetLastWriteTime(const std::string& path);            // local
  static std::string ReadAllBytes(const std::string& path);
  static void WriteAllBytes(const std::string& path, std::string_view data);  // all of it or nothing
  static std::string ReadAllText(const std::string& path) { return ReadAllBytes(path); }
  static void WriteAllText(const std::string& path, std::string_view text) { WriteAllBytes(path, text); }
};

class BlDirectory {
 public:
  static bool Exists(const std::string& path);
  static void CreateDirectory(const std::string& path);         // with its parents
  static bool Delete(const std::string& path, bool recursive);  // false when there was none
};

// Owns one file, read and written whole, from any thread. No error of the file system leaves it. Unused in this
// edition.
class SimpleFileReaderWriter {
 public:
  explicit SimpleFileReaderWriter(std::string filePath);
  std::optional<std::string> ReadContent();  // nothing when it is missing or can't be read
  bool WriteContent(std::string_view content);
  const std::string& FilePath() const { return filePath_; }
  // When the content was saved, in UTC: by the file at the last reading, or by the last successful writing.
  engine::DateTime SaveTime() const;

 private:
  const std::string filePath_;
  mutable std::mutex lock_;
  engine::DateTime saveTime_;
};

// Unused in this edition.
class JsonFileReaderWriter : public SimpleFileReaderWriter {
 public:
  using SimpleFileReaderWriter::SimpleFileReaderWriter;
  engine::Json ReadJson();                   // null when there is none; a broken one is logged
  bool WriteJson(const engine::Json& node);  // null leaves an empty file
};

}  // namespace game
