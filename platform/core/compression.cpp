/*
 * Runs zlib over a whole string in memory. Compress can size its output beforehand and needs one
 * call, while Decompress does not know the size and grows its buffer in a loop. In both, total_out
 * tells how much of the output is filled, and a unique_ptr frees zlib's state on each way out.
 */
#include "platform/core/compression.h"

#include <fmt/format.h>
#include <zlib.h>

#include "platform/core/exception.h"

namespace platform {

namespace {

// The largest window, and a GZip header instead of zlib's.
constexpr int Format = MAX_WBITS + 16;

void SetInput(z_stream& stream, std::string_view bytes) {
  if (bytes.size() > std::numeric_limits<uInt>::max()) throw Exception("Too much for GZip in one piece");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));  // zlib only reads this
  stream.avail_in = static_cast<uInt>(bytes.size());
}

// Must be called again after each resize, because the string may have moved. Writing continues
// behind the bytes that are already there.
void SetOutput(z_stream& stream, std::string& output) {
  stream.next_out = reinterpret_cast<Bytef*>(output.data() + stream.total_out);
  stream.avail_out = static_cast<uInt>(output.size() - stream.total_out);
}

}  // namespace

std::string Compress(std::string_view bytes) {
  z_stream stream{};
  SetInput(stream, bytes);
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, Format, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw Exception("Compressing has no memory");
  }
  const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, &deflateEnd);

  // deflateBound gives the worst case for these settings, so a single call with Z_FINISH has
  // enough room. It needs the initialized stream.
  std::string output(deflateBound(&stream, stream.avail_in), '\0');
  SetOutput(stream, output);
  if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw Exception("Compressing did not finish");
  output.resize(stream.total_out);
  return output;
}

std::string Decompress(std::string_view bytes, std::uint32_t maxSize) {
  z_stream stream{};
  SetInput(stream, bytes);
  if (inflateInit2(&stream, Format) != Z_OK) throw Exception("Decompressing has no memory");
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, &inflateEnd);

  std::string output;
  int status = Z_OK;
  // The buffer starts at eight times the input and doubles when full: 1000 bytes get 8000, then
  // 16000. Cut-off input ends the loop too, because inflate reports an error once it can make no
  // progress.
  while (status == Z_OK) {
    if (stream.total_out == output.size()) {
      // One byte more than allowed, to notice if there is more.
      output.resize(std::min(std::max(2 * output.size(), 8 * bytes.size()), std::size_t{maxSize} + 1));
    }
    SetOutput(stream, output);
    status = inflate(&stream, Z_NO_FLUSH);
    if (stream.total_out > maxSize) throw Exception(fmt::format("The GZip text holds more than {} bytes", maxSize));
  }
  // Bytes after the end of the GZip data are also rejected. zlib sets no message for those.
  if (status != Z_STREAM_END || stream.avail_in != 0) {
    throw Exception(fmt::format("No sound GZip text: {}", stream.msg ? stream.msg : "it has the wrong length"));
  }
  output.resize(stream.total_out);
  return output;
}

}  // namespace platform
