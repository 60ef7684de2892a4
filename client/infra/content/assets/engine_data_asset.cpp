/*
 * Gives an asset its identity and derives its terms, texts and picture paths from it. Attach calls
 * Identify, which stores the id, file stem, name and base term; the other methods combine these
 * with a key or a folder. The base term is computed once, but texts are translated on each call.
 */
#include "client/infra/content/assets/engine_data_asset.h"

#include <fmt/format.h>

#include <cctype>

#include "client/infra/content/assets/asset_localization.h"
#include "platform/core/type_name.h"
#include "platform/text/localization.h"

namespace client {

namespace {

// Makes "Lamp Oil" from "lamp_oil".
std::string NameOfFile(std::string stem) {
  for (std::size_t i = 0; i < stem.size(); ++i) {
    if (stem[i] == '_') stem[i] = ' ';
    // Works because the previous character has already been changed from an underscore to a space.
    // The cast to unsigned char is needed because toupper is undefined for negative values.
    if (i == 0 || stem[i - 1] == ' ') stem[i] = static_cast<char>(std::toupper(static_cast<unsigned char>(stem[i])));
  }
  return stem;
}

}  // namespace

void IEngineAssetWithGuid::Identify(const platform::Guid& id, std::string fileStem, std::string_view recordName) {
  _id = id;
  _fileStem = std::move(fileStem);
  _name = recordName.empty() ? NameOfFile(_fileStem) : std::string(recordName);
  // Must come last, since the term is built from the name set above, and an override may use the
  // record, which Attach stores beforehand.
  _translationBaseTerm = GetEntityTermBaseNoCache();
}

std::string IEngineAssetWithGuid::GetEntityTermBaseNoCache() const {
  return AssetLocalization::GetEntityTermBase(GetEntityTypeName(), _name);
}

std::string IEngineAssetWithGuid::Name() const { return GetLocalizedString(AssetLocalization::AssetNameKey); }

std::string IEngineAssetWithGuid::GetLocalizedString(std::string_view key) const {
  return platform::TheLocalization().Translate(GetTerm(key));
}

std::string IEngineAssetWithGuid::GetTerm(std::string_view key) const {
  return AssetLocalization::GetEntityTermForKey(_translationBaseTerm, key);
}

std::string IEngineAssetWithGuid::PictureIn(std::string_view folder) const {
  return fmt::format("{}/{}", folder, _fileStem);
}

std::string IEngineAssetWithGuid::ToString() const {
  return fmt::format("{} {} {}", platform::ShortTypeName(typeid(*this)), _name, _id.ToString());
}

}  // namespace client
