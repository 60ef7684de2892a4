// Encrypts texts for storing them (AES-256-GCM, as base64). The key must come from a setting and never from the code.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace client {

class TextCipher {
 public:
  // The key should be a long random text and not a password. Throws ArgumentException if it is empty.
  explicit TextCipher(std::string_view key);

  std::string Encrypt(std::string_view text) const;
  // Absent if the text was encrypted with another key or has been changed.
  std::optional<std::string> Decrypt(std::string_view stored) const;

 private:
  std::array<unsigned char, 32> _key{};
};

}  // namespace client
