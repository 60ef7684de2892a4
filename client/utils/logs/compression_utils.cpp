/*
 * Packs bytes into the base64 variant that needs no escaping in links, and restores padding and
 * alphabet before decoding.
 */
#include "client/utils/logs/compression_utils.h"

#include <algorithm>

#include "platform/core/base64.h"
#include "platform/core/exception.h"

namespace client {

std::string CompressionUtils::Base64UrlEncode(std::string_view bytes) {
  std::string text = platform::ToBase64(bytes);
  std::erase(text, '=');
  std::ranges::replace(text, '+', '-');
  std::ranges::replace(text, '/', '_');
  return text;
}

std::string CompressionUtils::Base64UrlDecode(std::string text) {
  // One leftover character holds only 6 bits, less than a byte.
  if (text.size() % 4 == 1) throw platform::Exception("Illegal base64url string!");
  std::ranges::replace(text, '-', '+');
  std::ranges::replace(text, '_', '/');
  // 6 characters get two signs, 7 get one, and 8 none.
  text.append((4 - text.size() % 4) % 4, '=');
  return platform::FromBase64(text);
}

}  // namespace client
