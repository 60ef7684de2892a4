#include "simulation/run_answers.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/model/player/player.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;

namespace {

using Answers = std::vector<RunAnswer>;
using Symbols = std::vector<InstanceId>;

template <class Response>
platform::Task<platform::Ref<IResponse>> Any(Reply<Response> reply) {
  co_return co_await std::move(reply);
}

template <class Response, class Request>
RunAnswer::Request Sending(Reply<Response> (GameApi::*operation)(Request), Request request = {}) {
  return [operation, request](GameApi& api, const Symbols&) { return Any((api.*operation)(request)); };
}

const GameMetadataController& ContentOf(const IGameContext& context) {
  return context.Container().GetInstance<GameMetadataController>();
}

std::int64_t GemsOf(const IGameContext& context) {
  return context.Player()->Resources.GetValueByType(MetaGameResourceType::HardCurrency);
}

std::vector<std::int32_t> NumbersOf(const Symbols& ids) { return {ids.begin(), ids.end()}; }

// ---- Before a spin

Answers List(const PreSpinInputState& question, const IGameContext& context) {
  Answers answers;
  for (const std::int32_t stake : question.SpinInvestmentOptions) {
    answers.push_back({.Kind = AnswerKind::Spin,
                       .Text = stake == 1 ? "Spin" : fmt::format("Spin for {}", stake),
                       .Send = Sending(&GameApi::Spin, {stake})});
  }
  const Inventory& inventory = context.Game()->Inventory;
  for (const Relic& relic : inventory.GetRelics()) {
    const bool isResting = relic.Counter() > 0;
    if (isResting || !CanBeManuallyActivated(*ContentOf(context).GetAnyEntityById(relic.TypeId()))) continue;
    answers.push_back({.Kind = AnswerKind::UseRelic,
                       .Text = "Use " + NameOf(relic.References, ContentOf(context)),
                       .Send = Sending(&GameApi::ActivateEntityManually, {relic.InstanceId})});
  }
  const Symbols removable = GetRemovableSymbols(context);
  if (context.Game()->IsFeatureActive(FeatureType::Remove) && inventory.RemoveTokens > 0 && !removable.empty()) {
    answers.push_back(
        {.Kind = AnswerKind::Remove,
         .Text = fmt::format("Remove a symbol ({} left)", inventory.RemoveTokens),
         .Send = [](GameApi& api, const Symbols& chosen) { return Any(api.RemoveSymbol({chosen.at(0)})); },
         .Symbols = {.Verb = "Remove", .Candidates = removable, .Amount = 1, .IsForGood = false}});
  }
  return answers;
}

// ---- Picks

void AddRerolls(const EntityPickInputState& question, const IGameContext& context, Answers& answers) {
  const auto& rerolls = context.Container().GetInstance<RerollPickerController>();
  const EntityPickEventMetadata& picker = *question.PickMetadata;
  if (!picker.IsRerollable || !question.RerollPrice || !rerolls.IsToggledOn(*context.Game())) return;
  const auto add = [&](std::string text, PickActionType action, bool isFree) {
    answers.push_back({.Kind = AnswerKind::Reroll,
                       .Text = std::move(text),
                       .Send = Sending(&GameApi::PickEntity, {action}),
                       .IsFree = isFree});
  };
  if (const auto relics = As<const RelicPickEventMetadata>(picker)) {
    const auto pool = RelicPoolQuery::OfRun(context, ContentOf(context), relics->IsHeroRelicPicker);
    if (!ContentOf(context).GameConfig().RelicPickerConfig->CanReroll(pool)) return;
    if (GemsOf(context) >= *question.RerollPrice) add("Reroll for gems", PickActionType::Reroll, /*isFree=*/false);
    if (question.HasRvReroll) add("Reroll for an advert", PickActionType::RerollWithRv, /*isFree=*/false);
  } else if (context.Game()->Inventory.RerollTokens >= *question.RerollPrice) {
    add("Reroll", PickActionType::Reroll, /*isFree=*/true);
  } else if (rerolls.IsRerollTokensRvAvailable(context, *question.RerollPrice)) {
    answers.push_back(
        {.Text = "Watch an advert for rerolls", .Send = Sending(&GameApi::GetRerollTokensFromRv), .IsFree = false});
  }
}

Answers List(const EntityPickInputState& question, const IGameContext& context) {
  Answers answers;
  for (std::int32_t index = 0; const auto& item : question.EntityMetadataReferencesList) {
    const RarityType rarity = ContentOf(context).GetAnyEntityById(item->EntityId())->Rarity;
    answers.push_back({.Kind = AnswerKind::Take,
                       .Text = fmt::format("Take {} ({})", NameOf(*item, ContentOf(context)), platform::NameOf(rarity)),
                       .Send = Sending(&GameApi::PickEntity, {PickActionType::Pick, index++}),
                       .Item = item});
  }
  if (question.PickMetadata->IsSkippable || answers.empty()) {
    answers.push_back(
        {.Kind = AnswerKind::Decline, .Text = "Skip", .Send = Sending(&GameApi::PickEntity, {PickActionType::Skip})});
  }
  AddRerolls(question, context, answers);
  return answers;
}

// ---- Symbols

Answers List(const ReplaceSymbolsInputState& question, const IGameContext&) {
  const bool isUpgrade = question.ReplacementStrategyType == ReplacementStrategyType::UpgradeSymbol;
  const bool isRemoval = question.ReplacementStrategyType == ReplacementStrategyType::RemoveOnly;
  return {{.Text = "Replace symbols",
           .Send =
               [](GameApi& api, const Symbols& chosen) {
                 ReplaceSymbolsRequest request;
                 for (const InstanceId id : chosen) request.SymbolsToReplace.Add(id);
                 return Any(api.ReplaceSymbols(request));
               },
           .Symbols = {.Verb = isUpgrade   ? "Upgrade"
                               : isRemoval ? "Give away"
                                           : "Trade in",
                       .Candidates = {question.SupportedEntityIds.begin(), question.SupportedEntityIds.end()},
                       .Amount = question.AmountToReplace,
                       .IsForGood = isUpgrade}}};
}

Answers List(const BoostSymbolInstancesInputState& question, const IGameContext& context) {
  const Symbols& drawn = question.BoostRandomSymbols;
  return {{.Text = "Boost symbols",
           .Send = [](GameApi& api, const Symbols& chosen) { return Any(api.BoostSymbolInstances({chosen})); },
           .Symbols = {.Verb = "Boost",
                       .Candidates = drawn.empty() ? GetBoostableSymbols(context) : drawn,
                       .Amount = question.AmountToBoost}}};
}

Answers List(const DuplicateSymbolInstanceInputState& question, const IGameContext&) {
  return {{.Text = "Copy a symbol",
           .Send = [](GameApi& api, const Symbols& chosen) { return Any(api.DuplicateSymbolInstance({chosen.at(0)})); },
           .Symbols = {.Verb = "Copy", .Candidates = question.EntityIds, .Amount = 1}}};
}

// ---- Events

Answers List(const QuestionMarkInputState& question, const IGameContext& context) {
  const auto choosing = [](std::string text, std::int32_t index) {
    return RunAnswer{.Text = std::move(text), .Send = Sending(&GameApi::PerformQuestionMarkChoice, {index})};
  };
  Answers answers;
  const auto& options = ContentOf(context).GetQuestionMarkEventById(question.QuestionMarkMetadataId)->Options;
  for (std::int32_t index = 0; const auto& option : options) {
    if (option->IsChoiceEligible(context)) {
      answers.push_back(choosing(fmt::format("Choose option {}", index + 1), index));
      if (platform::Is<QuestionMarkSkipOptionMetadata>(*option)) answers.back().Kind = AnswerKind::Decline;
    }
    ++index;
  }
  if (answers.empty()) answers.push_back(choosing("Walk on", 0));
  if (question.HasRvOption) {
    answers.push_back(choosing("Watch an advert", QuestionMarkEventService::RvWatchedIndex));
    answers.back().IsFree = false;
  }
  return answers;
}

Answers List(const PreRelicPickInputState&, const IGameContext&) {
  return {{.Text = "Go on", .Send = Sending(&GameApi::ProcessPreRelicPickState)}};
}

Answers List(const LootGoblinEscapingInputState&, const IGameContext&) {
  return {{.Kind = AnswerKind::Decline,
           .Text = "Let the goblin escape",
           .Send = Sending(&GameApi::LetEscapingLootGoblinEscape)},
          {.Text = "Pay for more spins", .Send = Sending(&GameApi::ExtendStageForEscapingLootGoblin), .IsFree = false}};
}

Answers List(const GameOverInputState& question, const IGameContext& context) {
  ReviveRewardData bundle;
  bundle.AmountOfSpins = 3;
  Answers answers = {
      {.Text = "Buy a revive", .Send = Sending(&GameApi::ClientTrustReviveFromOffer, {bundle}), .IsFree = false}};
  const auto revive = [&](std::string text, bool isForAdvert) {
    answers.push_back({.Text = std::move(text), .Send = Sending(&GameApi::Revive, {isForAdvert}), .IsFree = false});
  };
  const auto& offer = question.ReviveData;
  if (offer && offer->IsAdReviveAvailable) revive("Revive for an advert", true);
  if (offer && GemsOf(context) >= offer->GemPrice) revive("Revive for gems", false);
  return answers;
}

// ---- Offers

Answers List(const BasePostPickerRvOfferInputState&, const IGameContext&) {
  return {
      {.Kind = AnswerKind::Decline, .Text = "Go on", .Send = Sending(&GameApi::HandlePostSymbolPickRvOffer, {false})},
      {.Text = "Watch an advert", .Send = Sending(&GameApi::HandlePostSymbolPickRvOffer, {true}), .IsFree = false}};
}

Answers List(const InGameShopTokensRvInputState&, const IGameContext&) {
  return {{.Kind = AnswerKind::Decline, .Text = "Go on", .Send = Sending(&GameApi::SkipInGameShopTokensRv)},
          {.Text = "Watch an advert", .Send = Sending(&GameApi::GetInGameShopTokensRv), .IsFree = false}};
}

SymbolChoice SymbolsFor(const BoosterPackMetadata& pack, const IGameContext& context) {
  return {.Verb = "Boost", .Candidates = GetBoostableSymbols(context), .Amount = pack.BoostAmount};
}

Answers List(const BoosterPackIAPOfferInputState& question, const IGameContext& context) {
  Answers answers = {{.Kind = AnswerKind::Decline, .Text = "Go on", .Send = Sending(&GameApi::SkipIapBoosterPack)}};
  const auto pack = ContentOf(context).GetBoosterPackById(question.PackId);
  if (pack && pack->IsApplicable(context.Game()->Inventory, ContentOf(context))) {
    answers.push_back(
        {.Kind = AnswerKind::Boost,
         .Text = "Buy a pack",
         .Send = [](GameApi& api,
                    const Symbols& chosen) { return Any(api.PurchaseIapBoosterPack({NumbersOf(chosen)})); },
         .Symbols = SymbolsFor(*pack, context),
         .IsFree = false,
         .Pack = pack});
  }
  return answers;
}

Answers List(const InGameShopInputState& shop, const IGameContext& context) {
  Answers answers = {{.Kind = AnswerKind::Decline, .Text = "Leave", .Send = Sending(&GameApi::CloseInGameShop)}};
  const auto sell = [&](const InGameShopPrice& price, RunAnswer answer) {
    if (price.InGameShopCurrencyPrice > context.Game()->Inventory.InGameCurrencyAmount ||
        price.HardCurrencyPrice > GemsOf(context))
      return;
    answer.Text += fmt::format(" for {}", price.InGameShopCurrencyPrice.value_or(0));
    answer.IsFree = price.HardCurrencyPrice.value_or(0) == 0;
    answers.push_back(std::move(answer));
  };

  for (const auto& slot : shop.Symbols) {
    const auto offer = As<const InGameEntityShopOffer>(slot);
    if (!offer) continue;
    sell(offer->Price, {.Kind = AnswerKind::Take,
                        .Text = "Buy " + NameOf(*offer->MetadataReferences, ContentOf(context)),
                        .Send =
                            [id = offer->OfferId](GameApi& api, const Symbols&) {
                              return Any(api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{id}));
                            },
                        .Item = offer->MetadataReferences});
  }
  const auto& upgrade = shop.UpgradeSymbolData;
  const Symbols upgradable(upgrade.SupportedEntities.begin(), upgrade.SupportedEntities.end());
  if (upgrade.Price && !upgradable.empty()) {
    sell(*upgrade.Price,
         {.Kind = AnswerKind::Upgrade,
          .Text = "Upgrade a symbol",
          .Send = [](GameApi& api, const Symbols& chosen) { return Any(api.UpgradeSymbolInGameShop({chosen.at(0)})); },
          .Symbols = {.Verb = "Upgrade", .Candidates = upgradable, .Amount = 1}});
  }
  for (const auto& slot : shop.BoosterPacks) {
    const auto offer = As<const InGameBoosterPackShopOffer>(slot);
    if (!offer || !offer->IsAvailable) continue;
    const auto pack = ContentOf(context).GetBoosterPackById(offer->BoosterPackId);
    sell(offer->Price,
         {.Kind = AnswerKind::Boost,
          .Text = "Buy a pack",
          .Send =
              [id = offer->OfferId](GameApi& api, const Symbols& chosen) {
                return Any(api.PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest{id, NumbersOf(chosen)}));
              },
          .Symbols = SymbolsFor(*pack, context),
          .Pack = pack});
  }
  sell(*shop.RerollPrice,
       {.Kind = AnswerKind::Reroll, .Text = "Reroll", .Send = Sending(&GameApi::RerollInGameShopOffers)});
  if (ContentOf(context).GameConfig().InGameShopConfig->GetInGameCurrencyRewardAmountFromRv(shop.RvWatched)) {
    answers.push_back({.Text = "Watch an advert", .Send = Sending(&GameApi::WatchRvInGameShop), .IsFree = false});
  }
  return answers;
}

template <class... Kinds>
Answers ListAsOneOf(const IGameInputState& question, const IGameContext& context) {
  Answers answers;
  const auto isOneOf = [&]<class Kind>(std::type_identity<Kind>) {
    const auto known = As<const Kind>(question);
    if (known) answers = List(*known, context);
    return bool(known);
  };
  if (!(isOneOf(std::type_identity<Kinds>()) || ...))
    throw platform::Exception("No player knows the answer to " + question.ToString());
  return answers;
}

}  // namespace

std::vector<RunAnswer> AnswersTo(const IGameInputState& question, const IGameContext& context) {
  return ListAsOneOf<PreSpinInputState, EntityPickInputState, ReplaceSymbolsInputState, BoostSymbolInstancesInputState,
                     DuplicateSymbolInstanceInputState, QuestionMarkInputState, PreRelicPickInputState,
                     LootGoblinEscapingInputState, GameOverInputState, BasePostPickerRvOfferInputState,
                     InGameShopTokensRvInputState, BoosterPackIAPOfferInputState, InGameShopInputState>(question,
                                                                                                        context);
}

std::vector<RunAnswer> FreeAnswersTo(const IGameInputState& question, const IGameContext& context) {
  std::vector<RunAnswer> answers = AnswersTo(question, context);
  std::erase_if(answers, [](const RunAnswer& answer) { return !answer.IsFree; });
  return answers;
}

std::string NameOf(const IEntityMetadataReferences& item, const GameMetadataController& content) {
  const EntityMetadataReferencesDTO traits = item.ToDTO();
  return content.GetAnyEntityById(traits.EntityId)->Name + (traits.IsUpgraded ? "+" : "") +
         (traits.EntityBoosterId ? "*" : "");
}

}  // namespace engine
