/*
 * Offers the same files with two ways of failing: the static classes throw, while the
 * reader-writers answer with nothing, false or null. The JSON class goes through ReadContent and
 * WriteContent, whose lock keeps a file's content and its save time in step.
 */
#include "foundation/io/files.h"

#include <chrono>
#include <filesystem>

#include "engine/storage/files.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"

namespace game {

using namespace engine;
namespace fs = std::filesystem;

namespace {

[[noreturn]] void Fail(const char* what, const std::string& path) {
  throw fs::filesystem_error(what, path, std::make_error_code(std::errc::io_error));
}

}  // namespace

bool BlFile::Exists(const std::string& path) { return FileExists(path); }
bool BlFile::Delete(const std::string& path) { return FileExists(path) && fs::remove(path); }
void BlFile::Copy(const std::string& source, const std::string& destination) { fs::copy_file(source, destination); }

DateTime BlFile::GetLastWriteTime(const std::string& path) {
  // The file clock may count from an epoch of its own; to_sys turns it into Unix time, which
  // FromUnixSeconds expects.
  const auto time = std::chrono::file_clock::to_sys(fs::last_write_time(path)).time_since_epoch();
  return DateTime::FromUnixSeconds(std::chrono::duration<double>(time).count()).ToLocal();
}

std::string BlFile::ReadAllBytes(const std::string& path) {
  std::optional<std::string> data = ReadFile(path);
  if (!data) Fail("can't read", path);
  return std::move(*data);
}
void BlFile::WriteAllBytes(const std::string& path, std::string_view data) {
  if (!WriteFileSafely(path, data, Old::Drop)) Fail("can't write", path);
}

bool BlDirectory::Exists(const std::string& path) { return FolderExists(path); }
void BlDirectory::CreateDirectory(const std::string& path) { fs::create_directories(path); }
bool BlDirectory::Delete(const std::string& path, bool recursive) {
  if (!FolderExists(path)) return false;
  // remove_all counts what it removed, the folder included; plain remove throws when the folder
  // isn't empty.
  return recursive ? fs::remove_all(path) > 0 : fs::remove(path);
}

SimpleFileReaderWriter::SimpleFileReaderWriter(std::string filePath) : filePath_(std::move(filePath)) {
  Assert::HasText(filePath_, "filePath");
}

std::optional<std::string> SimpleFileReaderWriter::ReadContent() {
  std::lock_guard lock(lock_);
  // Cleared first, so that a missing file doesn't keep the time of an earlier reading. A failure
  // to get the time costs only the time: the content is read all the same.
  saveTime_ = {};
  try {
    if (FileExists(filePath_)) saveTime_ = BlFile::GetLastWriteTime(filePath_).ToUtc();
  } catch (const fs::filesystem_error&) {
  }
  return ReadFile(filePath_);
}

bool SimpleFileReaderWriter::WriteContent(std::string_view content) {
  std::lock_guard lock(lock_);
  // A failed writing leaves the save time as it was.
  if (!WriteFileSafely(filePath_, content)) return false;
  saveTime_ = DateTime::UtcNow();
  return true;
}

DateTime SimpleFileReaderWriter::SaveTime() const {
  std::lock_guard lock(lock_);
  return saveTime_;
}

Json JsonFileReaderWriter::ReadJson() {
  const std::optional<std::string> text = ReadContent();
  // An empty file counts as null, not as broken JSON, because WriteJson stores null that way.
  if (!text || text->empty()) return {};
  try {
    return Json::Parse(*text);
  } catch (const JsonError& error) {
    BlLog::ErrorT("FileReaderWriter", error, "Cannot parse JSON from file {0}", FilePath());
    return {};
  }
}

bool JsonFileReaderWriter::WriteJson(const Json& node) {
  return WriteContent(node.IsNull() ? std::string() : WriteQuotedJson(node));
}

}  // namespace game
