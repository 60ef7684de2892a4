#include "platform/ui/theme.h"

#include "platform/core/files.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"
#include "platform/scene/assets.h"

namespace platform {
namespace {

const std::string TextStylesFile = "styles/text.yaml";
const std::string TintsFile = "styles/tints.yaml";

void ReadStyles(Theme& theme, Problems& problems) {
  OrderedMap<std::string, TextStyle> styles;
  problems.Guard([&] { ReadAssetFile(TextStylesFile, styles); });
  problems.Guard([&] { ReadAssetFile(TintsFile, theme.Tints); });
  theme.TextStyles = TextStyles(std::move(styles));
}

}  // namespace

Theme::Theme() : Pictures(SourcePath("assets/pictures")) {
  Problems problems;
  ReadStyles(*this, problems);
  for (const std::string& line : problems.Lines()) Log::Error(line);
}

void Theme::Check(Problems& problems) {
  Theme& theme = TheTheme();
  ReadStyles(theme, problems);
  for (const std::string& name : theme.Pictures.Names()) problems.Guard([&] { theme.Pictures.Get(name); });
  for (const Yaml& entry : TheAssets().Document(TextStylesFile).Items) {
    problems.Place = entry.Place();
    Lettering lettering;
    if (!theme.TextStyles.Apply(entry.Key, lettering))
      problems.Add("it is like a style that there isn't, or like itself");
    if (const Yaml* const picture = entry.Find("picture")) problems.Guard([&] { theme.Pictures.Get(picture->Text); });
  }
}

void Theme::CheckTint(const std::string& name, Problems& problems) const {
  if (!name.empty() && !Tints.Find(name)) problems.Add("there is no tint \"" + name + "\"");
}

Theme& TheTheme() { return PerApplication<Theme>(); }

}  // namespace platform
