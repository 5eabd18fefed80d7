#include "foundation/util/gzip.h"

#include <zlib.h>

#include <memory>
#include <stdexcept>

namespace game {

namespace {

constexpr int kGzip = 16 + MAX_WBITS;

// Runs `step` (deflate or inflate) until the stream's end, or until there are more than `most` bytes.
template <class Step>
std::string Process(z_stream& stream, std::string_view bytes, size_t most, Step step) {
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = uInt(bytes.size());
  std::string out;
  char chunk[8192];
  int result = Z_OK;
  while (result == Z_OK) {
    stream.next_out = reinterpret_cast<Bytef*>(chunk);
    stream.avail_out = sizeof chunk;
    result = step(&stream, Z_FINISH);
    out.append(chunk, sizeof chunk - stream.avail_out);
    if (out.size() > most) throw std::runtime_error("the gzip stream is too large");
    if (result == Z_BUF_ERROR && stream.avail_out == 0) result = Z_OK;  // only the chunk was full
  }
  if (result != Z_STREAM_END) throw std::runtime_error("not a gzip stream");
  return out;
}

}  // namespace

std::string Gzip::CompressBytes(std::string_view bytes) {
  if (bytes.empty()) return {};
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzip, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::bad_alloc();
  std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
  return Process(stream, bytes, SIZE_MAX, deflate);
}

std::string Gzip::DecompressBytes(std::string_view bytes) {
  if (bytes.empty()) return {};
  z_stream stream{};
  if (inflateInit2(&stream, kGzip) != Z_OK) throw std::bad_alloc();
  std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
  return Process(stream, bytes, kMost, inflate);
}

}  // namespace game
