#include "engine/storage/temporary_folder.h"

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "engine/storage/files.h"

namespace engine {

TemporaryFolder::TemporaryFolder() : path_(std::filesystem::temp_directory_path() / "game-XXXXXX") {
  if (!mkdtemp(path_.data())) throw std::system_error(errno, std::generic_category(), "Can't make " + path_);
}

TemporaryFolder::~TemporaryFolder() { DeleteFolder(path_); }

}  // namespace engine
