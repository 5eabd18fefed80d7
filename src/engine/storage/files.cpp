#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/objects/per_root.h"
#include "engine/platform/log.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

PerRoot<Folders> appFolders;

std::string FolderOf(const std::string& path) {
  std::string folder = fs::path(path).parent_path();
  return folder.empty() ? "." : folder;
}

bool WriteAll(int file, std::string_view data) {
  while (!data.empty()) {
    ssize_t written = write(file, data.data(), data.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    data.remove_prefix(size_t(written));
  }
  return true;
}

// Makes renames in a folder last. Some file systems can't flush folders; they order renames themselves.
bool FlushFolder(const std::string& folder) {
  int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return false;
  bool ok = fsync(file) == 0 || errno == EINVAL;
  close(file);
  return ok;
}

// For disks without hard links, such as most sticks and shared folders.
bool CopyFile(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::copy_file(from, to, error);
  int file = error ? -1 : open(to.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  bool ok = fdatasync(file) == 0;
  close(file);
  return ok;
}

std::vector<std::string> SetAsideCopies(const std::string& path) {
  std::vector<std::string> copies;
  std::string start = fs::path(path).filename().string() + ".damaged-";
  for (auto& name : ListFiles(FolderOf(path)))
    if (name.starts_with(start)) copies.push_back(FolderOf(path) + "/" + name);
  return copies;
}

void DeleteCopies(const std::string& path) {
  for (auto& copy : SetAsideCopies(path)) DeleteFile(copy);
  DeleteFile(path + ".bak");
}

// Returns where the file is now.
std::string SetAside(const std::string& file, const std::string& path) {
  int n = 1;
  auto name = [&] { return path + ".damaged-" + std::to_string(n); };
  while (FileExists(name())) ++n;
  bool ok = rename(file.c_str(), name().c_str()) == 0;
  LogError(file + " can't be read" + (ok ? "; it was kept as " + name() : "") + ".");
  return ok ? name() : file;
}

}  // namespace

std::string ContentBesideProgram() {
  std::error_code none;
  return fs::read_symlink("/proc/self/exe", none).parent_path() / "content";
}

const Folders& AppFolders() { return *appFolders; }

void SetAppFolders(Folders f) {
  MakeFolders(f.persistent);
  *appFolders = std::move(f);
}

bool FileExists(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool FolderExists(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

int64_t FileSize(const std::string& path) {
  struct stat info;
  return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode) ? int64_t(info.st_size) : -1;
}

std::optional<std::string> ReadFile(const std::string& path) {
  int64_t size = FileSize(path);
  int file = size < 0 ? -1 : open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  std::string data(size_t(size) + 1, '\0');  // one more, to see the end without growing
  size_t used = 0;
  for (;;) {
    if (used == data.size()) data.resize(used * 2);
    ssize_t got = read(file, data.data() + used, data.size() - used);
    if (got < 0 && errno == EINTR) continue;
    if (got <= 0) {
      close(file);
      if (got < 0) return {};
      data.resize(used);
      return data;
    }
    used += size_t(got);
  }
}

bool AppendToFile(const std::string& path, std::string_view data) {
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
  if (file < 0) return false;
  bool ok = WriteAll(file, data);
  return close(file) == 0 && ok;
}

bool DeleteFile(const std::string& path) { return unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR; }

bool MakeFolders(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  return FolderExists(path);
}

bool DeleteFolder(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  return !error;
}

std::vector<std::string> ListFiles(const std::string& folder, bool below) {
  std::vector<std::string> names;
  std::error_code error;
  auto list = [&](auto entries) {
    for (; !error && entries != end(entries); entries.increment(error)) {
      std::error_code unreadable;
      if (entries->is_regular_file(unreadable)) names.push_back(entries->path().lexically_relative(folder));
    }
  };
  if (below)
    list(fs::recursive_directory_iterator(folder, error));
  else
    list(fs::directory_iterator(folder, error));
  std::sort(names.begin(), names.end());
  return names;
}

// The temporary file is the first ".new-<n>" that no living writer has locked, so what a killed one left is used again.
// Something else of that name, such as a folder, is passed by.
NewFile::NewFile(std::string path) : path_(std::move(path)) {
  if (!Check(MakeFolders(FolderOf(path_)))) return;
  for (int n = 1;;) {
    temporary_ = path_ + ".new-" + std::to_string(n);
    std::error_code unknown;
    if (fs::exists(temporary_, unknown) && !fs::is_regular_file(temporary_, unknown)) {
      ++n;
      continue;
    }
    file_ = open(temporary_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
    if (!Check(file_ >= 0)) return;
    struct stat mine, there;
    if (flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
      ++n;
    } else if (fstat(file_, &mine) == 0 && stat(temporary_.c_str(), &there) == 0 && mine.st_ino == there.st_ino) {
      Check(mine.st_size == 0 || ftruncate(file_, 0) == 0);
      return;
    }  // else its writer has just renamed it
    close(file_);
  }
}

NewFile::~NewFile() {
  if (file_ < 0) return;
  unlink(temporary_.c_str());
  close(file_);
}

bool NewFile::Check(bool ok) {
  if (!ok && failure_.empty()) failure_ = std::strerror(errno);
  return failure_.empty();
}

bool NewFile::Write(std::string_view data) { return failure_.empty() && Check(WriteAll(file_, data)); }

bool NewFile::Commit(Old old) {
  if (failure_.empty() && Check(fdatasync(file_) == 0)) {
    if (old == Old::Drop) {
      DeleteCopies(path_);
    } else if (FileExists(path_)) {  // both files are whole at every moment: the old one gets a second name first
      std::string second = temporary_ + ".old", backup = path_ + ".bak";
      unlink(second.c_str());
      if (link(path_.c_str(), second.c_str()) == 0 || CopyFile(path_, second)) rename(second.c_str(), backup.c_str());
      unlink(second.c_str());  // still there when it already was the backup, or is only a part
    }
    if (Check(rename(temporary_.c_str(), path_.c_str()) == 0)) {
      close(file_);
      file_ = -1;
      Check(FlushFolder(FolderOf(path_)));
    }
  }
  if (!failure_.empty()) LogError("Can't write " + path_ + ": " + failure_ + ".");
  return failure_.empty();
}

bool WriteFileSafely(const std::string& path, std::string_view data, Old old) {
  NewFile file(path);
  file.Write(data);
  return file.Commit(old);
}

std::optional<std::string> ReadFileSafely(const std::string& path, const std::function<bool(std::string_view)>& accept,
                                          std::vector<std::string>* setAside) {
  for (const std::string& file : {path, path + ".bak"}) {
    if (!FileExists(file)) continue;
    auto data = ReadFile(file);
    if (!data) {
      LogError("Can't open " + file + ": " + std::strerror(errno) + ".");
      continue;
    }
    try {
      if (accept(*data)) return data;
    } catch (const std::exception&) {
    }
    const std::string place = SetAside(file, path);
    if (setAside) setAside->push_back(place);
  }
  return {};
}

bool DeleteFileSafely(const std::string& path) {
  DeleteCopies(path);
  return DeleteFile(path) && FlushFolder(FolderOf(path));
}

bool IsPlainFileName(std::string_view name) {
  auto plain = [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '-' ||
           c == '.';
  };
  return !name.empty() && name[0] != '.' && std::all_of(name.begin(), name.end(), plain);
}

}  // namespace engine
