/*
 * Turns a picture's name into a PNG, and keeps the result as a file for later runs. A stored file
 * is used only if it is newer than the program and all source pictures; otherwise the picture is
 * painted from a sample SVG or from the game's own pictures. One lock covers all of this,
 * including the cache in memory.
 */
#include "sandbox/services/message_pictures.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>

#include "platform/core/base64.h"
#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/drawing/pictures.h"

namespace sandbox {
namespace {

constexpr float PlacedPictureWidth = 400;  // in pixels

std::optional<std::string> ReadSamplePicture(const std::string& name) {
  const std::string path = platform::SourcePath("assets/sandbox/pictures/" + name + ".svg");
  return std::filesystem::exists(path) ? std::optional(platform::ReadFile(path)) : std::nullopt;
}

// An entry that is still empty after a failure is tried again the next time. The returned
// reference stays valid, because a std::map does not move its entries when others are added.
const std::string& PaintOwnPicture(platform::Pictures& pictures, const std::string& name) {
  // Cached, because the samples use the same few pictures again and again.
  static std::map<std::string, std::string> painted;
  std::string& png = painted[name];
  if (png.empty()) {
    const auto picture = pictures.Get(name);
    png = picture->Rasterize(picture->Size(), PlacedPictureWidth / picture->Size().X)->EncodePng();
  }
  return png;
}

std::string PaintSvg(std::string svg, std::string_view language, platform::Pictures& pictures) {
  constexpr std::string_view Scheme = "picture:";
  // Replaces each reference up to its closing quote: "picture:lily" becomes the PNG of lily as a
  // data URI. The search goes on at the same position, since the inserted text does not contain
  // the scheme.
  for (std::size_t at = svg.find(Scheme); at != svg.npos; at = svg.find(Scheme, at)) {
    const std::size_t length = svg.find('"', at) - at;
    const std::string& png = PaintOwnPicture(pictures, svg.substr(at, length).substr(Scheme.size()));
    svg.replace(at, length, "data:image/png;base64," + platform::ToBase64(png));
  }
  const platform::Picture picture(std::move(svg), language);
  return picture.Rasterize(picture.Size(), 1)->EncodePng();
}

// The spaces on both sides make sure that only whole codes match: "es" is found in "<!--
// languages: es -->", but "e" is not.
bool HasLanguage(std::string_view svg, const std::string& language) {
  const std::size_t at = svg.find("<!-- languages:");
  return at != svg.npos && svg.substr(at, svg.find('>', at) - at).find(" " + language + " ") != svg.npos;
}

// The full name comes first, so a sample whose own name contains an underscore is found before
// anything is cut off. Then "gift_es" is tried as "gift" in "es", if the SVG lists that language.
std::optional<std::string> Paint(const std::string& name) {
  platform::Pictures pictures(platform::SourcePath("assets/pictures"));
  if (const auto svg = ReadSamplePicture(name)) return PaintSvg(*svg, "en", pictures);
  if (const std::size_t cut = name.rfind('_'); cut != name.npos) {
    const std::string language = name.substr(cut + 1);
    const auto svg = ReadSamplePicture(name.substr(0, cut));
    if (svg && HasLanguage(*svg, language)) return PaintSvg(*svg, language, pictures);
  }
  try {
    // Only here does an exception mean that there is no such picture. Errors in a sample SVG reach
    // the caller.
    return PaintOwnPicture(pictures, name);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

// The time of the latest change to anything that the pictures depend on, including this program.
std::filesystem::file_time_type FindNewestChange() {
  auto newest = std::filesystem::last_write_time("/proc/self/exe");
  for (const char* const folder : {"assets/pictures", "assets/sandbox/pictures"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(platform::SourcePath(folder))) {
      newest = std::max(newest, file.last_write_time());
    }
  }
  return newest;
}

}  // namespace

std::optional<std::string> PaintMessagePicture(const std::string& name) {
  static std::mutex mutex;
  const std::lock_guard lock(mutex);
  // Determined once per run, so pictures that are changed while the program runs are noticed only
  // after a restart.
  static const auto newestChange = FindNewestChange();
  const std::string file = platform::SourcePath("build/message_pictures/" + name + ".png");
  std::error_code isMissing;
  // For a missing file, last_write_time returns the smallest possible time, so the comparison
  // fails and the picture is painted.
  if (std::filesystem::last_write_time(file, isMissing) > newestChange) return platform::ReadFile(file);

  const std::optional<std::string> png = Paint(name);
  if (png) {
    // Contains the process id, because another game may be painting the same picture.
    const std::string draft = file + "." + std::to_string(getpid());
    platform::ReplaceFile(draft, *png);
    // Renaming within a folder replaces the file in one step, so another process never reads a
    // half-written picture.
    std::filesystem::rename(draft, file);
  }
  return png;
}

}  // namespace sandbox
