// If QUILLMERE_SHEETS names a folder, this test also saves pictures of all cards there.
#include <cstdlib>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/mid_run_shop/offer_view.h"
#include "client/screens/picker/option_button.h"
#include "client/ui/information/entity_information.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/text/localization.h"
#include "robot/legibility.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

using platform::Node;

constexpr std::size_t CardsOnASheet = 18;

using Forms = std::vector<engine::EntityMetadataReferencesDTO>;

// Returns all items, plain and upgraded, and the symbol with the longest text once with each booster.
Forms EveryFormOfEveryItem(GamePlayer& player) {
  const auto& content = player.Get<VarnholdResourceProvider>();
  Forms forms;
  for (const auto& item : content.GetAllEntities()) {
    forms.push_back({item->Id(), {}, false});
    const auto symbol = platform::As<const SymbolAsset>(*item);
    if (symbol && symbol->Data().IsUpgradable()) forms.push_back({item->Id(), {}, true});
  }
  const auto& wordy = AssetOfFile(content.GetAllEntities(), "duckweed");
  for (const auto& booster : content.GetAllBoosters()) forms.push_back({wordy.Id(), booster->Id(), false});
  return forms;
}

// Gives the player all symbols, so that each card also lists the symbols that go with it, and their number.
void OwnAll(Save& save) {
  for (int times = 0; times < 10; ++times) {
    for (const auto& symbol : save.Content.Symbols) {
      // With a boss on the board, all cards would speak only of the boss.
      if (symbol->RemovalType == engine::SymbolRemovalType::Default)
        save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(symbol->Id));
    }
  }
  save.TakeProblems();  // some symbols are locked, and some can exist only once
}

void Lay(Node& card, std::size_t place, platform::Vector2 size = {984, 348}) {
  card.SetSize(size);
  card.SetPosition({270 + 540.f * (place % 2), 1800 - 210.f * (place / 2)});
}

void LayInformation(GamePlayer& player, Node& sheet, std::size_t place,
                    const engine::EntityMetadataReferencesDTO& form) {
  auto& card = platform::Template<ShowEntityInformationController>("information/card").Instantiate(sheet);
  const IBaseEntityAsset& item = *player.Get<VarnholdResourceProvider>().GetEntity(form.EntityId);
  card.SetData(player.Get<ShowEntityInformationModelFactory>().Create(
                   {OptionalEntityInstance(item, form.EntityBoosterId, form.IsUpgraded)}),
               true)
      .Forget();
  Lay(card.GetNode(), place);
}

void LayOffer(GamePlayer&, Node& sheet, std::size_t place, const engine::EntityMetadataReferencesDTO& form) {
  auto& card = platform::Template<ItemPickerButton>("picker/option").Instantiate(sheet);
  card.Bind(form, /*isNew=*/true);
  Lay(card.GetNode(), place);
}

void LayWare(GamePlayer& player, Node& sheet, std::size_t place, const engine::EntityMetadataReferencesDTO& form) {
  const auto symbol = player.Get<VarnholdResourceProvider>().GetSymbol(form.EntityId);
  if (!symbol) return;
  auto& ware = platform::Template<MidRunShopOfferView>("shop/offer").Instantiate(sheet);
  ware.Show({.OfferID = form.EntityId,
             .OriginalMidRunShopCurrencyCost = 100,
             .Entity = OptionalEntityInstance(*symbol, form.EntityBoosterId, form.IsUpgraded)});
  Lay(ware.GetNode(), place, ware.GetNode().Size());
}

struct Kind {
  const char* Name;
  void (*LayCard)(GamePlayer&, Node& sheet, std::size_t place, const engine::EntityMetadataReferencesDTO&);
};

struct ItemSheets : testing::TestWithParam<std::tuple<const char*, Kind>> {};

TEST_P(ItemSheets, AllWordsFitOnEveryItemsCard) {
  const auto& [language, kind] = GetParam();
  // Late in a run, the numbers are longest.
  GamePlayer player(Save().OwningEveryRelic().AfterStages(9).Then(&OwnAll));
  platform::TheLocalization().SetLanguage(language);
  const Forms forms = EveryFormOfEveryItem(player);
  Node& run = *platform::TheScenes().Find("Game")->TopNodes().back();

  for (std::size_t first = 0; first < forms.size(); first += CardsOnASheet) {
    Node& sheet = run.AddChild();
    sheet.SetLocalScale({0.53f, 0.53f, 1});
    for (std::size_t i = first; i < std::min(first + CardsOnASheet, forms.size()); ++i)
      kind.LayCard(player, sheet, i - first, forms[i]);
    player.Wait(0.8f);
    EXPECT_THAT(robot::IllegibleTexts(sheet), testing::IsEmpty()) << "on sheet " << first / CardsOnASheet + 1;
    if (const char* folder = std::getenv("QUILLMERE_SHEETS")) {
      player.Shot(folder + ("/" + std::to_string(first / CardsOnASheet + 1)) + "-" + language + kind.Name + ".png",
                  1.5f);
    }
    sheet.DestroyNow();
  }
}
INSTANTIATE_TEST_SUITE_P(Languages, ItemSheets,
                         testing::Combine(testing::Values("English", "Spanish"),
                                          testing::Values(Kind{"", LayInformation}, Kind{"-offer", LayOffer},
                                                          Kind{"-ware", LayWare})));

}  // namespace
}  // namespace client
