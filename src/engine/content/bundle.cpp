/*
 * Reads content bundles from folders or packed archives, writes such archives, and fetches them
 * from the web into a cache. Open lists the names at once and, for an archive, checks each entry
 * of the index, so that Read can unpack a single piece later without going through the rest.
 * RequestBundle opens local or cached bundles before it returns; otherwise the download's callback
 * fills the shared state which BundleRequest looks at.
 */
#include "engine/content/bundle.h"

#include <fcntl.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>

#include "engine/platform/http.h"
#include "engine/platform/log.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"
#include "engine/text/json.h"

namespace engine {
namespace {

// An archive is the header, the packed index and the packed files. The header holds the sizes of the index, packed and
// unpacked, in ten digits each; the index lists [start, packed size, size] for each name, starts counted from its end.
constexpr std::string_view kBundleMark = "bundle 1 ";
// The mark, ten digits, a space, ten digits and a line break: 31 bytes.
constexpr size_t kBundleHeaderSize = 9 + 10 + 1 + 10 + 1;

std::string PackPiece(std::string_view data) {
  // compressBound gives the room for the worst case; compress then sets size to what it really
  // wrote.
  uLongf size = compressBound(data.size());
  std::string packed(size, '\0');
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size());
  packed.resize(size);
  return packed;
}

// Sizes come from outside: a piece must lie in the file, and nothing is reserved that its packed data can't fill, or
// that no file of ours needs.
bool IsPossiblePiece(int64_t start, int64_t packedSize, int64_t size, int64_t room) {
  // Deflate can't pack better than about 1032 to 1. So 100 packed bytes may claim 100,000 (the
  // division gives 96), but not 200,000 (193).
  constexpr int64_t kBestRatio = 1032;
  // The order counts: with packedSize known to lie between 0 and room, room - packedSize can't
  // overflow, as start + packedSize could with a huge start.
  return start >= 0 && packedSize >= 0 && packedSize <= room && start <= room - packedSize && size >= 0 &&
         size <= Bundle::kLargestFile && size / kBestRatio <= packedSize;
}

std::optional<std::string> UnpackPiece(int file, int64_t start, int64_t packedSize, int64_t size) {
  std::string packed(size_t(packedSize), '\0'), data(size_t(size), '\0');
  // pread takes its own position and leaves the file's alone, so pieces can be read in any order.
  // A short read counts as damage.
  if (pread(file, packed.data(), packed.size(), start) != packedSize) return {};
  uLongf got = data.size();
  int result =
      uncompress(reinterpret_cast<Bytef*>(data.data()), &got, reinterpret_cast<Bytef*>(packed.data()), packed.size());
  // A piece that unpacks to less than the index tells is refused as well.
  if (result != Z_OK || got != data.size()) return {};
  return data;
}

std::string TenDigits(size_t number) {
  std::string text = std::to_string(number);
  // 1234 becomes "0000001234". The number must have ten digits at most, for the count of zeros is
  // unsigned.
  return std::string(10 - text.size(), '0') + text;
}

std::string BundleCacheFolder() { return AppFolders().cache + "/bundles"; }

// Addresses and versions come from outside: what is no plain name gets one.
std::string PlainName(const std::string& text) { return IsPlainFileName(text) ? text : QuickDigest(text); }

std::string CachedBundlePath(const std::string& address, const std::string& version, const std::string& name) {
  // Without a name, "packs/forest.zip?x=1" goes under "forest.zip". Each name is a folder with one
  // file for each version, so all versions can be deleted together.
  std::string path = address.substr(0, address.find_first_of("?#"));
  return BundleCacheFolder() + "/" + PlainName(name.empty() ? path.substr(path.rfind('/') + 1) : name) + "/" +
         PlainName(version);
}

}  // namespace

std::shared_ptr<Bundle> Bundle::Open(const std::string& path) {
  // The constructor is private, which rules out make_shared. From here on the destructor closes
  // the file, on the failing returns too.
  std::shared_ptr<Bundle> bundle(new Bundle);
  bundle->path_ = path;
  if (FolderExists(path)) {
    // Only the names matter for a folder; the entries keep their zeros, for Read takes such files
    // by path.
    for (auto& name : ListFiles(path, true)) bundle->entries_[name];
    return bundle;
  }
  bundle->archive_ = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (bundle->archive_ < 0) return nullptr;
  if (bundle->ReadIndex()) return bundle;
  LogError(path + " is no bundle or is damaged.");
  return nullptr;
}

Bundle::~Bundle() {
  if (archive_ >= 0) close(archive_);
}

bool Bundle::ReadIndex() {
  std::string header(kBundleHeaderSize, '\0');
  if (pread(archive_, header.data(), header.size(), 0) != ssize_t(header.size()) || !header.starts_with(kBundleMark))
    return false;
  // The second number begins 11 characters after the first: ten digits and a space. atoll stops at
  // whatever isn't a digit, so the header needn't be cut up.
  int64_t packedSize = std::atoll(&header[kBundleMark.size()]), size = std::atoll(&header[kBundleMark.size() + 11]);
  int64_t room = FileSize(path_) - int64_t(kBundleHeaderSize);
  if (!IsPossiblePiece(0, packedSize, size, room)) return false;
  auto index = UnpackPiece(archive_, kBundleHeaderSize, packedSize, size);
  if (!index) return false;
  int64_t first = int64_t(kBundleHeaderSize) + packedSize;
  // What is left is the part with the packed files, against which the entries are checked.
  room -= packedSize;
  try {
    const Json list = Json::Parse(*index);
    for (auto& [name, piece] : list.GetMembers()) {
      Entry entry{piece[0].AsInteger(), piece[1].AsInteger(), piece[2].AsInteger()};
      if (!IsPossiblePiece(entry.start, entry.packedSize, entry.size, room)) return false;
      // Only after the check, which takes starts from the end of the index. With 200 bytes of
      // packed index, start 0 becomes 231 in the file.
      entry.start += first;
      entries_[name] = entry;
    }
  } catch (const JsonError&) {
    return false;
  }
  return true;
}

std::vector<std::string> Bundle::Names() const {
  std::vector<std::string> names;
  for (auto& [name, entry] : entries_) names.push_back(name);
  return names;
}

// Only names that were listed are read, and those of an archive never become paths.
std::optional<std::string> Bundle::Read(std::string_view name) const {
  auto found = entries_.find(name);
  if (found == entries_.end())
    found = std::find_if(entries_.begin(), entries_.end(), [&](auto& entry) {
      return std::string_view(entry.first).substr(entry.first.rfind('/') + 1) == name;
    });
  if (found == entries_.end()) return {};
  auto& [start, packedSize, size] = found->second;
  auto data = archive_ < 0 ? ReadFile(path_ + "/" + found->first) : UnpackPiece(archive_, start, packedSize, size);
  if (!data) LogError(path_ + ": " + found->first + " is damaged.");
  return data;
}

bool PackBundle(const std::string& folder, const std::string& archive) {
  Json index = Json::NewObject();
  std::string files;
  for (auto& name : ListFiles(folder, true)) {
    auto data = ReadFile(folder + "/" + name);
    // One unreadable file gives up the whole archive, before anything is written.
    if (!data) return false;
    std::string packed = PackPiece(*data);
    // The start is taken before the piece is appended: pieces of 50 and 30 bytes start at 0 and
    // 50.
    Json::Items piece{int64_t(files.size()), int64_t(packed.size()), int64_t(data->size())};
    index.GetMembers().emplace_back(name, std::move(piece));
    files += packed;
  }
  std::string list = index.Write(), packed = PackPiece(list);
  std::string header = std::string(kBundleMark) + TenDigits(packed.size()) + " " + TenDigits(list.size()) + "\n";
  return WriteFileSafely(archive, header + packed + files, Old::Drop);
}

struct BundleRequest::State {
  HttpCall download;
  std::shared_ptr<Bundle> bundle;
  std::string error;
};

bool BundleRequest::Done() const { return state && (state->bundle || !state->error.empty()); }
float BundleRequest::Progress() const { return Done() ? 1 : state ? state->download.Progress() : 0; }
std::shared_ptr<Bundle> BundleRequest::Result() const { return state ? state->bundle : nullptr; }
void BundleRequest::Cancel() {
  if (state) state->download.Cancel();
}
const std::string& BundleRequest::Error() const {
  static const std::string none;
  return state ? state->error : none;
}

BundleRequest RequestBundle(const std::string& address, const std::string& version, const std::string& name) {
  auto state = std::make_shared<BundleRequest::State>();
  bool local = address.find("://") == address.npos;
  std::string path = local ? address : CachedBundlePath(address, version, name);
  // A cached file that can't be opened leaves the bundle null, and the request goes on to download
  // it anew.
  if (local || IsBundleCached(address, version, name)) state->bundle = Bundle::Open(path);
  if (local && !state->bundle) state->error = "there is no bundle " + address;
  if (local || state->bundle) return {state};

  // The state owns the download; a strong pointer in its callback would close a circle and could
  // keep both alive.
  auto finish = [path, weak = std::weak_ptr(state)](const HttpResponse& answer) {
    auto state = weak.lock();
    if (!state) return;  // the file stays in the cache all the same
    if (answer.Ok()) state->bundle = Bundle::Open(path);
    if (state->bundle) return;
    state->error = answer.Ok()             ? "it is damaged"
                   : answer.NetworkError() ? answer.error
                                           : "status " + std::to_string(answer.status);
    // Otherwise IsBundleCached would go on finding the damaged file under this version.
    if (answer.Ok()) DeleteFile(path);
  };
  state->download =
      StartHttp({.url = address, .saveTo = path, .timeout = 0, .most = 512 << 20, .sum = version}, finish);
  return {state};
}

bool IsBundleCached(const std::string& address, const std::string& version, const std::string& name) {
  // Without a version nothing tells whether the file is current, so it never counts as cached.
  return !version.empty() && FileExists(CachedBundlePath(address, version, name));
}

bool DeleteCachedBundles(const std::string& name) { return DeleteFolder(BundleCacheFolder() + "/" + PlainName(name)); }
bool ClearBundleCache() { return DeleteFolder(BundleCacheFolder()); }

}  // namespace engine
