/*
 * Collects titled values from the player's identity, the build info and the game config, and
 * offers them row by row or as one text. GetData is the source for both: OnEnable makes a row of
 * each pair, and GetAsText joins the same pairs for the two page buttons. Those buttons read the
 * values anew at each click, while a row's button copies the value with which the row was built.
 */
#include "client/console/identifiers_page.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/player_identity.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/services/sharing.h"
#include "platform/text/markup.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using IdentifiersPage = DevConsolePlayerDataController;

void IdentifiersPage::Describe(Description<IdentifiersPage>& type) {
  type.Members<&IdentifiersPage::_content, &IdentifiersPage::_copyAll, &IdentifiersPage::_share,
               &IdentifiersPage::_rowDataPrefab>();
}

void IdentifiersPage::Awake() {
  _copyAll->Clicked.Add([this] { Copy("all identifiers", GetAsText()); }).AddTo(UntilDestroyed());
  _share->Clicked
      .Add([this] {
        Log::Info("Sharing: all identifiers");
        _needs->Sharing.Share(GetAsText());
      })
      .AddTo(UntilDestroyed());
}

// Runs each time the page is enabled, so the old rows must go first. Otherwise each opening would
// add another set.
void IdentifiersPage::OnEnable() {
  DestroyAllChildren(*_content);
  for (const auto& [title, data] : GetData()) {
    Node& row = _rowDataPrefab.Instantiate(*_content);
    // The value is escaped so that a "<" in it is shown as text and doesn't act as markup. The
    // copy button below gets the unescaped value.
    row.Find("text")->Get<Label>()->SetText("<b>" + title + "</b>: " + EscapeMarkup(data));
    // The handler captures copies, because the pairs are gone after the loop. It is tied to the
    // row and not to the page, so it ends when the row is destroyed.
    row.Find("copy")
        ->Get<Button>()
        ->Clicked.Add([this, title, data] { Copy(title, data); })
        .AddTo(row.UntilDestroyed());
  }
}

std::vector<std::pair<std::string, std::string>> IdentifiersPage::GetData() const {
  const Ref<const BuildInfoAsset> build = BuildInfoAsset::Instance();
  // Until the resources are initialized, the config isn't touched and the economy title is empty.
  const bool hasContent = _needs->Resources.IsInitialized().Value();
  return {{"Player ID", _needs->Identity.RealPlayerId()},
          {"Bundle Version", std::to_string(build->BundleVersion)},
          {"Content Path", build->ContentBundlesUrl},
          {"Economy Title", hasContent ? _needs->Resources.GetGameConfig().EconomyTitle() : ""},
          {"Native ID", _needs->Identity.DeviceId()},
          {"Facebook ID", _needs->Identity.FacebookId()},
          {"Google ID", _needs->Identity.PlatformSpecificId()},
          {"Apple ID", ""},
          {"Kinoa ID", _needs->Identity.KinoaId()},
          {"Appsflyer ID", _needs->Identity.AppsflyerId()},
          {"Extra1 ID", _needs->Identity.RealPlayerId()},
          {"Extra2 ID", _needs->Identity.AppsflyerId()},
          {"Extra3 ID", _needs->Identity.KinoaId()}};
}

std::string IdentifiersPage::GetAsText() const {
  std::string text;
  for (const auto& [title, data] : GetData()) text += title + ": " + data + "\n";
  return text;
}

void IdentifiersPage::Copy(const std::string& title, const std::string& text) const {
  _needs->Sharing.CopyToClipboard(text);
  Log::Info("Copied: " + title);
}

}  // namespace client
