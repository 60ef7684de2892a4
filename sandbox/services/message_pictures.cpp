#include "sandbox/services/message_pictures.h"

#include <filesystem>
#include <map>
#include <mutex>

#include "platform/core/base64.h"
#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/drawing/pictures.h"

namespace sandbox {
namespace {

constexpr float PlacedPictureWidth = 400;  // pixels

std::optional<std::string> ReadSamplePicture(const std::string& name) {
  const std::string path = platform::SourcePath("assets/sandbox/pictures/" + name + ".svg");
  return std::filesystem::exists(path) ? std::optional(platform::ReadFile(path)) : std::nullopt;
}

std::string PaintOwnPicture(platform::Pictures& pictures, std::string_view name) {
  const auto picture = pictures.Get(name);
  return picture->Rasterize(picture->Size(), PlacedPictureWidth / picture->Size().X)->EncodePng();
}

std::string PaintSvg(std::string svg, std::string_view language, platform::Pictures& pictures) {
  constexpr std::string_view Scheme = "picture:";
  for (std::size_t at = svg.find(Scheme); at != svg.npos; at = svg.find(Scheme, at)) {
    const std::size_t length = svg.find('"', at) - at;
    const std::string png = PaintOwnPicture(pictures, svg.substr(at, length).substr(Scheme.size()));
    svg.replace(at, length, "data:image/png;base64," + platform::ToBase64(png));
  }
  const platform::Picture picture(std::move(svg), language);
  return picture.Rasterize(picture.Size(), 1)->EncodePng();
}

bool HasLanguage(std::string_view svg, const std::string& language) {
  const std::size_t at = svg.find("<!-- languages:");
  return at != svg.npos && svg.substr(at, svg.find('>', at) - at).find(" " + language + " ") != svg.npos;
}

std::optional<std::string> Paint(const std::string& name) {
  platform::Pictures pictures(platform::SourcePath("assets/pictures"));
  if (const auto svg = ReadSamplePicture(name)) return PaintSvg(*svg, "en", pictures);
  if (const std::size_t cut = name.rfind('_'); cut != name.npos) {
    const std::string language = name.substr(cut + 1);
    const auto svg = ReadSamplePicture(name.substr(0, cut));
    if (svg && HasLanguage(*svg, language)) return PaintSvg(*svg, language, pictures);
  }
  try {
    return PaintOwnPicture(pictures, name);
  } catch (const platform::Exception&) {
    return std::nullopt;
  }
}

}  // namespace

std::optional<std::string> PaintMessagePicture(const std::string& name) {
  // A progression comes again with every change of its score.
  static std::map<std::string, std::optional<std::string>> painted;
  static std::mutex mutex;
  const std::lock_guard lock(mutex);
  const auto found = painted.find(name);
  return found != painted.end() ? found->second : painted[name] = Paint(name);
}

}  // namespace sandbox
