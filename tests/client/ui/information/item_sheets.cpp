// With QUILLMERE_SHEETS naming a folder, this also leaves the pictures of all cards there.
#include <cstdlib>

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/item_info/entity_info_popup.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/scenes/scenes_controller.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"
#include "tests/client/support/game_player.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

using platform::Node;

constexpr std::size_t CardsOnASheet = 18;

std::vector<ShowEntityInformationModel> EveryFormOfEveryItem(GamePlayer& player) {
  const auto& factory = player.Get<ShowEntityInformationModelFactory>();
  std::vector<ShowEntityInformationModel> forms;
  for (const auto& item : player.Get<VarnholdResourceProvider>().GetAllEntities()) {
    forms.push_back(factory.Create({OptionalEntityInstance(*item)}));
    if (forms.back().IsSymbolUpgradeable) forms.push_back(factory.Create({OptionalEntityInstance(*item, {}, true)}));
  }
  for (const auto& booster : player.Get<VarnholdResourceProvider>().GetAllBoosters()) {
    const auto& duck = AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllEntities(), "duck");
    forms.push_back(factory.Create({OptionalEntityInstance(duck, booster->Id())}));
  }
  return forms;
}

void LayCard(Node& sheet, std::size_t place, const ShowEntityInformationModel& form) {
  auto& card = platform::Template<ShowEntityInformationController>("information/card").Instantiate(sheet);
  card.GetNode().SetLocalScale({0.53f, 0.53f, 1});
  card.GetNode().SetPosition({270 + 540.f * (place % 2), 1800 - 210.f * (place / 2)});
  card.SetData(form, true).Forget();
}

struct ItemSheets : testing::TestWithParam<const char*> {};

TEST_P(ItemSheets, AllWordsFitOnEveryItemsCard) {
  GamePlayer player;
  platform::TheLocalization().SetLanguage(GetParam());
  const auto forms = EveryFormOfEveryItem(player);
  const auto backdrop = ShowEntityInfoPopup(player.Get<ScenesController>(), forms.front());
  player.Wait(0.5f);
  Node& popup = Node::World().GetInChildren<EntityInfoPopup>()->GetNode();
  popup.Find("scroll")->SetActive(false);

  for (std::size_t first = 0; first < forms.size(); first += CardsOnASheet) {
    Node& sheet = popup.AddChild();
    for (std::size_t i = first; i < std::min(first + CardsOnASheet, forms.size()); ++i)
      LayCard(sheet, i - first, forms[i]);
    player.Wait(0.1f);
    for (const auto label : sheet.GetAllInChildren<platform::Label>()) EXPECT_TRUE(label->Fits()) << label->Words();
    if (const char* folder = std::getenv("QUILLMERE_SHEETS"))
      player.Shot(folder + ("/" + std::to_string(first / CardsOnASheet + 1)) + "-" + GetParam() + ".png", 1.5f);
    sheet.DestroyNow();
  }
}
INSTANTIATE_TEST_SUITE_P(Languages, ItemSheets, testing::Values("English", "Spanish"));

}  // namespace
}  // namespace client
