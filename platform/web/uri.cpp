/*
 * Wraps libcurl's escaping and URL parser, so that callers get strings and exceptions instead of C
 * buffers and error codes. CurlText frees each buffer that libcurl returns once its text is
 * copied.
 */
#include "platform/web/uri.h"

#include <curl/curl.h>

#include <memory>

#include "platform/core/exception.h"

namespace platform {

namespace {

using CurlText = std::unique_ptr<char, decltype([](char* text) { curl_free(text); })>;

}  // namespace

// Needed because libcurl would treat a length of 0 as "up to the first zero byte".
std::string EscapeUriData(std::string_view text) {
  if (text.empty()) return {};
  const CurlText escaped(curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())));
  if (!escaped) throw Exception("The text is too long for an address");
  return escaped.get();
}

std::string UnescapeUriData(std::string_view text) {
  if (text.empty()) return {};
  int length = 0;
  const CurlText plain(curl_easy_unescape(nullptr, text.data(), static_cast<int>(text.size()), &length));
  if (!plain) throw Exception("The text is too long for an address");
  // The length is passed on because decoded text may contain zero bytes: "a%00b" gives 3 bytes,
  // not 1.
  return std::string(plain.get(), length);
}

std::string ResolveUri(const std::string& base, const std::string& reference) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  char* resolved = nullptr;
  CURLUcode error = curl_url_set(url.get(), CURLUPART_URL, base.c_str(), 0);
  // Setting a second URL resolves it against the first: "z" on a page at /x/y gives /x/z.
  if (!error) error = curl_url_set(url.get(), CURLUPART_URL, reference.c_str(), 0);
  if (!error) error = curl_url_get(url.get(), CURLUPART_URL, &resolved, 0);
  if (error) throw Exception(std::string("Not an address: ") + curl_url_strerror(error));
  return CurlText(resolved).get();
}

}  // namespace platform
