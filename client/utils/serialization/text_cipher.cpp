/*
 * Encrypts a text to base64 and back, and detects changes to it. Both directions use Transform,
 * which works in place on one buffer laid out as nonce, tag and text. The object holds only the
 * hashed key, and each call makes its own cipher context.
 */
#include "client/utils/serialization/text_cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <memory>

#include "client/utils/extensions/argument_validator.h"
#include "platform/core/base64.h"
#include "platform/core/exception.h"

namespace client {
namespace {

// An encrypted text consists of a nonce, a tag and the text.
constexpr int NonceSize = 12;
constexpr int TagSize = 16;
constexpr int TextStart = NonceSize + TagSize;

unsigned char* BytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// Changes `message` itself. Encrypting adds the tag, and decrypting checks it.
bool Transform(std::string& message, const unsigned char* key, bool encrypts) {
  // Frees the context on every way out. Creating it can fail, so the chain below tests it first.
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  unsigned char* const tag = BytesOf(message) + NonceSize;
  unsigned char* const text = BytesOf(message) + TextStart;
  int length = 0;
  // The chain stops at the first failure, and its order matters. Decrypting needs the tag before
  // the final step, which compares it; encrypting has a tag only after that step. The nonce has
  // GCM's default length, so none is set. GCM adds no padding, so the text keeps its length and
  // can be overwritten in place.
  return cipher && EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key, BytesOf(message), encrypts) == 1 &&
         EVP_CipherUpdate(cipher.get(), text, &length, text, static_cast<int>(message.size()) - TextStart) == 1 &&
         (encrypts || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag) == 1) &&
         EVP_CipherFinal_ex(cipher.get(), text + length, &length) == 1 &&
         (!encrypts || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag) == 1);
}

}  // namespace

TextCipher::TextCipher(std::string_view key) {
  ArgumentValidator::AssertNotNullOrEmpty(key, "key");
  // The hash turns a key of any length into the 32 bytes that AES-256 needs.
  SHA256(reinterpret_cast<const unsigned char*>(key.data()), key.size(), _key.data());
}

std::string TextCipher::Encrypt(std::string_view text) const {
  // Leaves 28 bytes free for nonce and tag, so "abc" becomes a message of 31 bytes.
  std::string message = std::string(TextStart, '\0').append(text);
  // The nonce must be filled before Transform reads it. It is new for each text, because GCM loses
  // its protection if a nonce is repeated with the same key.
  if (RAND_bytes(BytesOf(message), NonceSize) != 1 || !Transform(message, _key.data(), true)) {
    throw platform::Exception("A text could not be encrypted");
  }
  return platform::ToBase64(message);
}

std::optional<std::string> TextCipher::Decrypt(std::string_view stored) const {
  std::string message;
  try {
    message = platform::FromBase64(stored);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
  // The size is tested first, since a shorter message would give Transform a negative length.
  // Exactly 28 bytes stand for an empty text, which is returned as an empty string.
  if (message.size() < TextStart || !Transform(message, _key.data(), false)) return std::nullopt;
  return message.substr(TextStart);
}

}  // namespace client
