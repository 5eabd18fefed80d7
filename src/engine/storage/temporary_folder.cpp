/*
 * Makes a uniquely named folder with mkdtemp when the object is built, and passes its path to
 * DeleteFolder when the object dies.
 */
#include "engine/storage/temporary_folder.h"

#include <cerrno>
#include <cstdlib>
#include <system_error>

#include "engine/storage/files.h"

namespace engine {

TemporaryFolder::TemporaryFolder() {
  const char* parent = std::getenv("TMPDIR");
  path_ = std::string(parent && *parent ? parent : "/tmp") + "/game-XXXXXX";
  // mkdtemp fills in the X's in path_ itself, so Path() gives the real name.
  if (!mkdtemp(path_.data())) throw std::system_error(errno, std::generic_category(), "Can't make " + path_);
}

TemporaryFolder::~TemporaryFolder() { DeleteFolder(path_); }

}  // namespace engine
