// Encrypts stored texts (AES-256-GCM, as base64). The key comes from a setting, never from the code.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace client {

class TextCipher {
 public:
  // A long random text, not a password. Throws ArgumentException for an empty one.
  explicit TextCipher(std::string_view key);

  std::string Encrypt(std::string_view text) const;
  // Absent for what this key didn't encrypt, or what has been changed since.
  std::optional<std::string> Decrypt(std::string_view stored) const;

 private:
  std::array<unsigned char, 32> _key{};
};

}  // namespace client
