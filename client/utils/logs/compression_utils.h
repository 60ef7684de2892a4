// Converts texts and bytes to forms that fit into reports and links, and back. Throws Exception if a text doesn't have
// the expected form.
#pragma once

#include <string>
#include <string_view>

#include "platform/core/compression.h"

namespace client {

class CompressionUtils {
 public:
  static std::string Zip(std::string_view text) { return platform::Compress(text); }
  static std::string Unzip(std::string_view bytes) { return platform::Decompress(bytes); }

  // Without padding.
  static std::string Base64UrlEncode(std::string_view bytes);
  static std::string Base64UrlDecode(std::string text);
};

}  // namespace client
