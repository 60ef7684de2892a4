#include "engine/logic/pickers/pick_flow.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/last_hope.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Guid;
using platform::Make;
using platform::Ref;
using Builders = EntityPickEventMetadataBuilderFactory;

std::ptrdiff_t NextQueuedPicker(const SymbolPickData& data) {
  const auto& queued = data.QueuedPickers;
  const auto promised = std::ranges::find_if(queued, [](const auto& picker) { return picker->GivenBy.has_value(); });
  return promised == queued.end() ? 0 : promised - queued.begin();
}

namespace {

bool IsQueuedPickerPromised(const SymbolPickData& data) {
  return std::ranges::any_of(data.QueuedPickers, [](const auto& picker) { return picker->GivenBy.has_value(); });
}

template <class T>
std::vector<T> Dequeue(std::vector<T>& queue, std::ptrdiff_t atMost) {
  const auto end = queue.begin() + std::min(atMost, std::ssize(queue));
  std::vector<T> taken(queue.begin(), end);
  queue.erase(queue.begin(), end);
  return taken;
}

// A pick whose cards were all promised at once would be torn apart by a single card that was promised before it. What
// somebody has promised comes before what luck brings, and the rarest first: one looks for it in the very next pick.
void PutWholePicksFirst(SymbolPickData& data) {
  const std::vector<RarityType>& promised = data.ForcedRarities;
  data.RarityGivers.resize(promised.size());
  std::ptrdiff_t whole = 0;
  for (std::ptrdiff_t card = 0; std::ssize(promised) - card >= SymbolsAfterASpin;) {
    const auto isWholeIn = [&](const auto& list) {
      const auto first = list.begin() + card;
      return std::count(first, first + SymbolsAfterASpin, *first) == SymbolsAfterASpin;
    };
    if (!isWholeIn(promised) || !isWholeIn(data.RarityGivers)) {
      ++card;
      continue;
    }
    const auto rankOf = [&](std::ptrdiff_t at) {
      return std::pair(data.RarityGivers.begin()[at] != Guid(), promised.begin()[at]);
    };
    std::ptrdiff_t place = 0;
    while (place < whole && rankOf(place) >= rankOf(card)) place += SymbolsAfterASpin;
    const auto putFirst = [&](auto& list) {
      std::rotate(list.begin() + place, list.begin() + card, list.begin() + card + SymbolsAfterASpin);
    };
    putFirst(data.ForcedRarities);
    putFirst(data.RarityGivers);
    whole += SymbolsAfterASpin;
    card += SymbolsAfterASpin;
  }
}

// Those that were paid for would wait behind what luck has brought before.
void PutRarestCharmsFirst(const IGameContext& context) {
  SymbolPickData& data = context.Game()->SymbolPickData;
  std::vector<Guid>& charms = data.ForcedBoosterIds;
  data.BoosterGivers.resize(charms.size());
  const auto rarityOf = [&](const Guid& id) {
    const auto charm = context.Container().GetInstance<GameMetadataController>().GetEntityBoosterById(id);
    return charm ? charm->Rarity : RarityType::Common;
  };
  for (std::ptrdiff_t place = 0; place < std::min<std::ptrdiff_t>(std::ssize(charms), SymbolsAfterASpin); ++place) {
    const auto rarest = std::ranges::max_element(charms.begin() + place, charms.end(), {}, rarityOf) - charms.begin();
    const auto putThere = [&](auto& list) {
      std::rotate(list.begin() + place, list.begin() + rarest, list.begin() + rarest + 1);
    };
    putThere(charms);
    putThere(data.BoosterGivers);
  }
}

// Whoever was told that all cards of the next pick would be such looks for them in the very next: by an item, or for
// the one that was skipped. What luck brings can wait.
bool IsWholePickOwed(const Game& game) {
  const std::vector<RarityType>& promised = game.SymbolPickData.ForcedRarities;
  if (std::ssize(promised) < SymbolsAfterASpin) return false;
  const bool isWhole =
      std::count(promised.begin(), promised.begin() + SymbolsAfterASpin, promised.front()) == SymbolsAfterASpin;
  return isWhole && (game.SymbolPickData.RarityGivers.front() != Guid() || game.PickerLuckData.SkipCounter > 0);
}

// Who alone has promised something of a pick's cards. Empty where they were several, or nobody.
Guid TakeGiver(SymbolPickData& data) {
  data.RarityGivers.resize(data.ForcedRarities.size());
  data.BoosterGivers.resize(data.ForcedBoosterIds.size());
  std::vector<Guid> givers = Dequeue(data.RarityGivers, SymbolsAfterASpin);
  std::ranges::copy(Dequeue(data.BoosterGivers, SymbolsAfterASpin), std::back_inserter(givers));
  std::erase(givers, Guid());  // luck may add charms to whatever was promised
  const bool isOne = !givers.empty() && std::ranges::count(givers, givers.front()) == std::ssize(givers);
  return isOne ? givers.front() : Guid();
}

// A copy, since a queued picker may be shared with other copies of the run.
Ref<EntityPickEventMetadata> TakeQueuedPicker(SymbolPickData& data) {
  const auto next = data.QueuedPickers.begin() + NextQueuedPicker(data);
  const Ref<const EntityPickEventMetadata> queued = *next;
  data.QueuedPickers.erase(next);
  if (const auto relics = platform::As<const RelicPickEventMetadata>(queued)) {
    return Make<RelicPickEventMetadata>(*relics);
  }
  return Make<SymbolPickEventMetadata>(*platform::As<const SymbolPickEventMetadata>(queued));
}

// One card is drawn among those that are meant.
bool TryAddOneOf(const IGameContext& context, platform::FunctionRef<bool(const Guid&)> isMeant,
                 SymbolPickEventMetadataBuilder& picker) {
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  std::vector<Guid> others =
      context.Container().GetInstance<EntityPoolController>().GetFilteredEntityPool(context, EntityType::Symbol);
  const SymbolPickData& data = context.Game()->SymbolPickData;
  RarityType plainest = data.MinimalRarity;
  for (const RarityType promised : data.ForcedRarities | std::views::take(SymbolsAfterASpin))
    plainest = std::max(plainest, promised);
  // A Legendary one would be taken for its own sake.
  const RarityType rarest = std::max(plainest, RarityType::Epic);
  std::vector<Guid> meant = others;
  std::erase_if(meant, [&](const Guid& id) {
    const RarityType rarity = content.GetSymbolById(id)->Rarity;
    return !isMeant(id) || rarity < plainest || rarity > rarest;
  });
  if (meant.empty()) return false;
  const Guid chosen = context.Container().GetInstance<IRandomProvider>().PickOne(meant);
  const EntityPickConfig& config = *content.GameConfig().EntityPick;
  std::erase_if(others, [&](const Guid& id) { return id == chosen || config.AreOfOneKind(chosen, id); });
  picker.WithPredeterminedEntityIds({chosen}).WithEntityPool(std::move(others));
  return true;
}

bool TryAddAnswer(const IGameContext& context, const Guid& trouble, SymbolPickEventMetadataBuilder& picker) {
  const auto symbol = context.Container().GetInstance<GameMetadataController>().GetSymbolById(trouble);
  const auto fears = symbol ? symbol->GetComponents(false).Get<FearsComponent>(true) : nullptr;
  if (!fears) return false;
  const auto group = fears->Group->Get(context);
  return TryAddOneOf(context, [&](const Guid& id) { return group->Contains(id); }, picker);
}

bool TryAddLastHope(const IGameContext& context, SymbolPickEventMetadataBuilder& picker) {
  const std::vector<Guid> hopes = LastHopesOf(context);
  return !hopes.empty() &&
         TryAddOneOf(context, [&](const Guid& id) { return std::ranges::count(hopes, id) > 0; }, picker);
}

Ref<EntityPickEventMetadata> GetDefaultEntityPickStateMetadata(const IGameContext& context) {
  SymbolPickData& data = context.Game()->SymbolPickData;
  PutRarestCharmsFirst(context);
  auto picker = Builders::CreateSymbolPicker(SymbolsAfterASpin);
  // A charm that has been promised needs its card.
  bool isWhole = !data.ForcedBoosterIds.empty() || TryAddLastHope(context, picker) || !data.ForcedRarities.empty();
  while (!isWhole && !data.TroublesToAnswer.empty()) {
    isWhole = TryAddAnswer(context, Dequeue(data.TroublesToAnswer, 1).front(), picker);
  }
  return picker.WithMinimumPickRarity(data.MinimalRarity)
      .WithGiver(TakeGiver(data))
      .WithForceRarities(Dequeue(data.ForcedRarities, SymbolsAfterASpin))
      .WithForceBoosterIds(Dequeue(data.ForcedBoosterIds, SymbolsAfterASpin))
      .Build(context);
}

// Nobody is to know by its looks or its place which card was chosen for the run.
void HideAmongOthers(PickerOptions& cards, const SymbolPickEventMetadata& picker, const IGameContext& context) {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  const Guid chosen = cards.front()->EntityId();
  const bool canBeUpgraded =
      context.Container().GetInstance<GameMetadataController>().GetSymbolById(chosen)->IsUpgradable();
  if (random.Chance01(picker.UpgradeSpawnChance) && canBeUpgraded)
    cards.front() = Make<SymbolMetadataReferences>(chosen, std::nullopt, /*isUpgraded=*/true);
  const auto count = static_cast<std::int32_t>(cards.size());
  std::swap(cards.front(), cards[static_cast<std::size_t>(random.Range(0, count, /*isMaxInclusive=*/false))]);
}

bool LeadsToRelic(const IGameInputState& state, bool isHeroSpecific) {
  if (const auto announced = platform::As<const PreRelicPickInputState>(state)) {
    return announced->RelicPickHeroType.has_value() == isHeroSpecific;
  }
  const auto picker = platform::As<const EntityPickInputState>(state);
  const auto relics = picker ? platform::As<const RelicPickEventMetadata>(picker->PickMetadata) : nullptr;
  return relics && relics->IsHeroRelicPicker == isHeroSpecific;
}

// Those of a slot's kind, also the ones in the run: a slot asks how many the player owns. Relics of other heroes open
// none, since its picker could not offer them.
std::ptrdiff_t CountOwnedRelics(const RelicPoolQuery& pool) {
  return std::ranges::count_if(pool.PlayerOwnedRelics, [&](auto relic) { return pool.Fits(*relic); });
}

}  // namespace

void SymbolPickController::AddSymbolPickerState(const IGameContext& context, RarityType withMinimalRarity) const {
  Game& game = *context.Game();
  PutWholePicksFirst(game.SymbolPickData);
  const bool isWholeOwed = IsWholePickOwed(game);
  AddNextPicker(context, withMinimalRarity, isWholeOwed || game.SymbolPickData.QueuedPickers.empty());
  // Two items may have promised something of the same pick, and one that betters each would put off the other for ever.
  if (isWholeOwed && IsQueuedPickerPromised(game.SymbolPickData))
    AddNextPicker(context, withMinimalRarity, /*isUsual=*/false);
}

void SymbolPickController::AddNextPicker(const IGameContext& context, RarityType withMinimalRarity,
                                         bool isUsual) const {
  Game& game = *context.Game();
  const auto picker = isUsual ? GetDefaultEntityPickStateMetadata(context) : TakeQueuedPicker(game.SymbolPickData);
  // An item's own pick keeps the run's promise, too: nobody is to be worse off for a relic.
  picker->MinimumPickRarity = std::max(
      {picker->MinimumPickRarity.value_or(RarityType::Common), withMinimalRarity, game.SymbolPickData.MinimalRarity});
  const Ref<EntityPickInputState> state = _pickers.Create(context, picker);
  const auto symbols = platform::As<const SymbolPickEventMetadata>(picker);
  if (isUsual && symbols && !symbols->PredeterminedEntityIds.empty())
    HideAmongOthers(state->EntityMetadataReferencesList, *symbols, context);
  game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

void CopiesOnOffer::Renew(const IGameContext& context) {
  const Game& game = *context.Game();
  for (const auto& state :
       game.InputQueue.Query([](const auto& it) { return platform::Is<EntityPickInputState>(it); })) {
    auto& picker = *platform::As<EntityPickInputState>(state);
    const auto symbols = platform::As<const SymbolPickEventMetadata>(picker.PickMetadata);
    if (!symbols || !symbols->OffersCopies.value_or(false)) continue;
    for (auto& card : picker.EntityMetadataReferencesList) card = CopyOfBest(game.Inventory, card->EntityId());
  }
}

void RelicPickService::TryEnqueueRelicPicker(const IGameContext& context, const RelicSlotUnlockConfig& slot) {
  const auto pool = RelicPoolQuery::OfRun(context, _content, slot.IsHeroSpecific);
  if (CountOwnedRelics(pool) >= slot.AmountOfRelicsUnlocked) EnqueueRelicPickInputState(context, slot);
}

void RelicPickService::TryAddMissingRelicPickerInputState(const IGameContext& context, bool isHeroSpecific) {
  const Game& game = *context.Game();
  const std::ptrdiff_t owned = CountOwnedRelics(RelicPoolQuery::OfRun(context, _content, isHeroSpecific));
  const RelicPickerConfig& config = *_content.GameConfig().RelicPickerConfig;
  auto eligible = config.GetOrderedPickerStageIndexes();
  std::erase_if(eligible, [&](auto slot) {
    return slot->StageIndex >= game.GameSessionData.StagesCompleted || slot->IsHeroSpecific != isHeroSpecific ||
           slot->AmountOfRelicsUnlocked > owned;
  });

  std::size_t served =
      game.InputQueue.Query([&](const auto& state) { return LeadsToRelic(state, isHeroSpecific); }).size();
  for (const auto& relic : game.Inventory.Relics()) {
    const auto metadata = _content.GetRelicById(relic->TypeId());
    if (metadata && metadata->HeroType.has_value() == isHeroSpecific) ++served;
  }

  std::size_t next = served;
  try {
    for (; next < eligible.size(); ++next) EnqueueRelicPickInputState(context, *eligible[next]);
  } catch (const EmptyEntityPoolException&) {
    // Open pickers have reserved the relics that there are. The remaining slots wait until the player gains another.
  }
  if (next > served) _notifications.Add(Make<RefreshStateNotification>());
}

void RelicPickService::EnqueueRelicPickInputState(const IGameContext& context, const RelicSlotUnlockConfig& slot) {
  Game& game = *context.Game();
  const RelicPickerConfig& config = *_content.GameConfig().RelicPickerConfig;
  const RelicPickerLuckLevelConfig& tier =
      config.GetRelicRarityLuckModifier(game.GameLuckData.RelicPickerLuckLevelIndex);
  const auto picker = Builders::CreateRelicPicker(config.GetAmountOfRelicsInPicker(slot), slot.IsHeroSpecific)
                          .WithIsSkippable(false)
                          .WithRarityGenerator(tier.RarityChances)
                          .WithForceRarities(tier.GuaranteedRarities)
                          .WithSourceType(SourceType::StageEndEvent)
                          .Build(context);
  const bool waitsForSpin = platform::Is<PreSpinInputState>(game.InputQueue.CurrentState());
  game.InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/waitsForSpin);
}

void EntityPickStageEndController::CreateAndEnqueueEntityPickStageEndEvent(
    const BaseEntityPickStageEndEventMetadata& metadata, const IGameContext& context) const {
  if (platform::Is<RelicPickStageEndEventMetadata>(metadata)) {
    AnnounceRelicPicker(context);
  } else if (const auto symbols = platform::As<const SymbolPickStageEndEventMetadata>(metadata)) {
    const auto picker = Builders::FromProxy(symbols->SymbolPickMetadataEditorProxy, context)
                            .WithSourceType(SourceType::StageEndEvent)
                            .Build(context);
    context.Game()->InputQueue.AddNewInputState(_pickers.Create(context, picker), /*isFirst=*/false);
  } else {
    _debug.Log("Unknown entity pick stage end event metadata type: " + metadata.ToString(), DebugMessageType::Error);
  }
}

void EntityPickStageEndController::AnnounceRelicPicker(const IGameContext& context) const {
  Game& game = *context.Game();
  const auto slot =
      _content.GameConfig().RelicPickerConfig->GetRelicSlotUnlockConfig(game.GameSessionData.StagesCompleted - 1);
  if (!slot) {
    _debug.Log("No relic slot unlock config found for stage!", DebugMessageType::Error);
    return;
  }
  const auto state = Make<PreRelicPickInputState>();
  if (slot->IsHeroSpecific) state->RelicPickHeroType = game.InGameHeroType;
  game.InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

}  // namespace engine
