/*
 * Collects the symbols that the library shows for a hero, and puts the number of unlocked ones and
 * the total on a button. SetHero fills in the text and also stores the hero whose library a later
 * tap opens, so it has to be called before the button is of use. Whether the button is visible
 * depends only on the library's own state, which Awake subscribes to.
 */
#include "client/ui/tiles/library_button.h"

#include "client/contracts/screens/library.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/state/unlocks/library_context.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<std::vector<EntityUIOptionModel>> GetLibrarySymbols(const VarnholdResourceProvider& resourceProvider,
                                                                   EntityUIOptionModelFactory& tileFactory,
                                                                   engine::HeroType hero) {
  std::vector<EntityUIOptionModel> symbols;
  for (const auto& symbol : resourceProvider.GetAllSymbols()) {
    if (!symbol->VisualData().ShowEntityInLibrary || !IsBelongToHero(*symbol, /*orGeneric=*/true, hero)) continue;
    // Locked symbols stay in the list, because the total includes them.
    symbols.push_back(co_await tileFactory.Create(OptionalEntityInstance(*symbol), /*showAsUnlockedAlways=*/false));
  }
  co_return symbols;
}

std::size_t CountUnlocked(const std::vector<EntityUIOptionModel>& symbols) {
  // With 40 symbols, 12 of them locked, this gives 28.
  return symbols.size() - static_cast<std::size_t>(std::ranges::count_if(symbols, &EntityUIOptionModel::IsLocked));
}

void LibraryButtonController::Awake() {
  _needs->Library.IsFeatureUnlocked()
      .Subscribe([this](bool isUnlocked) { GetNode().SetActive(isUnlocked); })
      .AddTo(UntilDestroyed());
}

platform::Task<> LibraryButtonController::SetHero(engine::HeroType hero) {
  // Stored before the wait, so a tap already opens the right library while the symbols are still
  // loading.
  _hero = hero;
  const auto symbols = co_await GetLibrarySymbols(_needs->Resources, _needs->TileModels, hero);
  if (_symbolsAndLibraryAmountText) _symbolsAndLibraryAmountText->SetParams(CountUnlocked(symbols), symbols.size());
}

platform::Task<> LibraryButtonController::OnGoToLibraryRequested() { return ShowLibrary(_needs->Scenes, _hero); }

void LibraryButtonController::Describe(platform::Description<LibraryButtonController>& type) {
  type.Members<&LibraryButtonController::_symbolsAndLibraryAmountText>().Tagged(
      platform::Operation::Of<&LibraryButtonController::OnGoToLibraryRequested>());
}

}  // namespace client
