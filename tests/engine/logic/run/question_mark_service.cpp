#include "engine/logic/run/question_mark_service.h"

#include <set>

#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/values/run_numbers.h"
#include "engine/model/run/input_states.h"
#include "tests/support/game_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using platform::TimeSpan;
using testing::HasSubstr;
using testing::ThrowsMessage;

// Writes its letter down when it is chosen; a capital one is not eligible.
struct Letter final : IQuestionMarkOptionMetadata {
  Letter(char letter, std::string& chosen) : Own(letter), Chosen(chosen) {}
  void PerformChoice(const IGameContext&) const override { Chosen += Own; }
  bool IsChoiceEligible(const IGameContext&) const override { return Own >= 'a'; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  char Own;
  std::string& Chosen;
};

platform::Ref<QuestionMarkOptionMetadata> OptionTo(platform::Ref<IGameLogicAction> deed) {
  const auto action = Make<GameActionQuestionMarkAction>();
  action->ToPerform = std::move(deed);
  const auto option = Make<QuestionMarkOptionMetadata>();
  option->ToPerform = action;
  return option;
}

platform::Ref<QuestionMarkOptionMetadata> OptionToAgreeTo(platform::Ref<IGameModifier> rule) {
  const auto agreement = Make<ActivateGameModifierAction>();
  agreement->Modifier = std::move(rule);
  return OptionTo(agreement);
}

struct QuestionMarks : testing::Test, GameBench {
  QuestionMarks() { Content.QuestionMarkEvents.clear(); }

  QuestionMarkMetadata& Define(std::string_view letters) {
    const auto event = Make<QuestionMarkMetadata>();
    event->Id = Guid::New();
    for (const char letter : letters) event->Options.push_back(Make<Letter>(letter, Chosen));
    Content.QuestionMarkEvents.push_back(event);
    Load();
    return *event;
  }

  const QuestionMarkInputState& Draw() {
    Get<QuestionMarkEventService>().StartNewQuestionMarkEvent(Context());
    return *Queued<QuestionMarkInputState>().back();
  }

  void Answer(const QuestionMarkInputState& state, std::int32_t index) {
    Get<QuestionMarkEventService>().HandleQuestionMarkEventSelection(Context(), state, index);
  }

  std::string Chosen;
};

TEST_F(QuestionMarks, OneOnCooldownGivesWayToTheFallbackPool) {
  const Guid ineligible = Define("A").Id;
  Configure(&GameConfigMetadata::QuestionMarkConfig).FallbackPool = {ineligible};
  QuestionMarkMetadata& event = Define("Ab");
  event.Cooldown.emplace().Stages = 2;

  Answer(Draw(), 1);
  EXPECT_EQ(Chosen, "b");
  Player.Cooldown.StageCounter = 1;
  EXPECT_EQ(Draw().QuestionMarkMetadataId, ineligible);
  Player.Cooldown.StageCounter = 2;
  EXPECT_EQ(Draw().QuestionMarkMetadataId, event.Id);
}

// In two of four spins, a run gathers half of what it could.
TEST_F(QuestionMarks, ABetIsForWhoeverIsAheadAndAllElseForTheOthers) {
  const Guid gift = Define("a").Id, bet = Define("a").Id;
  auto& config = Configure(&GameConfigMetadata::QuestionMarkConfig);
  config.Bets = {bet};
  config.AheadFrom = 0.75f;
  const StageMetadata& next = *GetStageMetadata(Context(), 1);
  ASSERT_EQ(next.Spins, 4);
  Game->StageData.CurrentStageSpinNumber = 2;
  for (const auto& [percent, met] : {std::pair(37, gift), {38, bet}}) {
    Game->StageData.Balance = next.Cost * percent / 100;
    EXPECT_EQ(Draw().QuestionMarkMetadataId, met) << percent << "% of the next toll gathered";
  }
  config.FallbackPool = {Guid::New()};
  CooldownMetadata cooldown;
  cooldown.Games = 1;
  Player.Cooldown.SetCooldown(Context(), bet, cooldown);
  EXPECT_EQ(Draw().QuestionMarkMetadataId, gift) << "no bet is left";
}

TEST_F(QuestionMarks, ABetIsDueToWhoeverIsFarAheadAndBeforeAWorldsLastStageToAllWhoAreAhead) {
  const Guid bet = Define("a").Id;
  auto& config = Configure(&GameConfigMetadata::QuestionMarkConfig);
  config.Bets = {bet};
  config.AheadFrom = 1;
  config.FarAheadFrom = 2;
  const std::int32_t last = Get<GameMetadataController>().GetWorldById(Game->WorldId)->TargetStagesToComplete;
  Game->StageData.CurrentStageSpinNumber = GetStageMetadata(Context(), 1)->Spins;
  for (const auto& [lead, stages, isEndless, isDue] : {std::tuple(1, last - 2, false, false),
                                                       {2, last - 2, false, true},
                                                       {1, last - 1, false, true},
                                                       {2, last, true, false}}) {
    Game->StageData.Balance = lead * GetStageMetadata(Context(), 1)->Cost;
    Game->GameSessionData.StagesCompleted = stages;
    Game->WorldData.IsEndlessMode = isEndless;
    EXPECT_EQ(Get<QuestionMarkEventService>().HasBetFor(Context()), isDue) << lead << " tolls after " << stages;
  }
}

TEST_F(QuestionMarks, APledgeIsOnlyForWhoeverIsBehind) {
  const Guid gift = Define("a").Id;
  QuestionMarkMetadata& pledge = Define("a");
  pledge.Cooldown.emplace().Stages = 11;
  auto& config = Configure(&GameConfigMetadata::QuestionMarkConfig);
  config.Pledges = {pledge.Id};
  config.BehindBelow = 0.5f;
  auto& service = Get<QuestionMarkEventService>();
  const StageMetadata& next = *GetStageMetadata(Context(), 1);
  Game->StageData.CurrentStageSpinNumber = next.Spins;
  for (const auto& [percent, isBehind] : {std::pair(51, false), {49, true}}) {
    Game->StageData.Balance = next.Cost * percent / 100;
    EXPECT_EQ(service.HasPledgeFor(Context()), isBehind) << percent << "% of the next toll gathered";
    for (int encounter = 0; encounter < 8; ++encounter) EXPECT_EQ(Draw().QuestionMarkMetadataId, gift);
  }
  service.OfferPledge(Context());
  Answer(*Queued<QuestionMarkInputState>().back(), 0);
  EXPECT_FALSE(service.HasPledgeFor(Context())) << "no pledge is left";
}

TEST_F(QuestionMarks, WhoeverBetsStakesThePickForSpareSpins) {
  QuestionMarkMetadata& bet = Define("a");
  const std::int32_t declines = static_cast<std::int32_t>(bet.Options.size());
  bet.Options.push_back(Make<QuestionMarkSkipOptionMetadata>());
  Configure(&GameConfigMetadata::QuestionMarkConfig).Bets = {bet.Id};
  for (const std::int32_t answer : {0, declines}) {
    Game->SymbolPickData.PicksForSpareSpins = {RarityType::Epic};
    Answer(Draw(), answer);
    EXPECT_EQ(Game->SymbolPickData.PicksForSpareSpins.empty(), answer != declines);
  }
}

// Meanwhile the player may have been in other runs, by which its cooldown counts.
TEST_F(QuestionMarks, WhatHoldsForTheRestOfARunIsAgreedOnlyOnce) {
  const auto price = Make<NumericValueGameModifier>();
  price->Id = Guid::New();
  const auto option = OptionToAgreeTo(price);
  QuestionMarkMetadata& bargain = Define("");
  bargain.Options = {option};
  const Guid other = Define("a").Id;
  Configure(&GameConfigMetadata::QuestionMarkConfig).FallbackPool = {bargain.Id, other};

  option->PerformChoice(Context());
  for (int encounter = 0; encounter < 8; ++encounter) EXPECT_EQ(Draw().QuestionMarkMetadataId, other);
}

platform::Ref<TemporalStageGameModifier> FewerSpins(NumericParameterType type, float toAdd) {
  const auto change = Make<NumericValueGameModifier>();
  change->Type = type;
  change->ToAdd = toAdd;
  const auto rule = Make<TemporalStageGameModifier>();
  rule->Id = Guid::New();
  rule->Modifiers = {change};
  return rule;
}

TEST_F(QuestionMarks, NobodyTakesSpinsOfAStageThatOwesSomeAlready) {
  QuestionMarkMetadata& shortCut = Define("");
  shortCut.Options = {OptionToAgreeTo(FewerSpins(NumericParameterType::StageSpinAmount, -2))};
  EXPECT_EQ(Draw().QuestionMarkMetadataId, shortCut.Id);

  const Guid other = Define("a").Id;
  Game->ActiveModifiers.RegisterModifier(Context(), FewerSpins(NumericParameterType::StageSpinAmount, -2));
  for (int encounter = 0; encounter < 8; ++encounter) EXPECT_EQ(Draw().QuestionMarkMetadataId, other);
}

TEST_F(QuestionMarks, NobodyAsksForSpinsThatTheNextStageDoesNotHave) {
  QuestionMarkMetadata& shortCut = Define("");
  shortCut.Options = {OptionToAgreeTo(FewerSpins(NumericParameterType::StageSpinAmount, -1))};
  QuestionMarkMetadata& closingGate = Define("");
  closingGate.Options = {OptionToAgreeTo(FewerSpins(NumericParameterType::CurrentStageAbsoluteSpinAmount, 1))};
  QuestionMarkMetadata& race = Define("");
  const auto prize = Make<AddRerollTokens>();
  prize->Amount = Make<SpinsLeftValueProvider>();
  race.Options = {OptionTo(prize)};
  std::set<Guid> drawn;
  for (int encounter = 0; encounter < 32; ++encounter) drawn.insert(Draw().QuestionMarkMetadataId);
  EXPECT_EQ(drawn.size(), 3);

  const Guid other = Define("a").Id;
  Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::MaxSpinAmount, 1);
  for (int encounter = 0; encounter < 8; ++encounter) EXPECT_EQ(Draw().QuestionMarkMetadataId, other);
}

// One who gives marks besides would else stand there with a locked answer.
TEST_F(QuestionMarks, NobodyOffersWhatTheRunHasForsworn) {
  QuestionMarkMetadata& generous = Define("a");
  generous.Options.push_back(OptionTo(Make<AddRerollTokens>()));
  EXPECT_EQ(Draw().QuestionMarkMetadataId, generous.Id);

  const Guid other = Define("a").Id;
  Configure(&GameConfigMetadata::QuestionMarkConfig).FallbackPool = {generous.Id, other};
  Game->GameSessionData.Features.ToggleStates[FeatureType::Reroll] = false;
  for (int encounter = 0; encounter < 8; ++encounter) EXPECT_EQ(Draw().QuestionMarkMetadataId, other);
}

TEST_F(QuestionMarks, ARefusedAnswerChangesNothing) {
  QuestionMarkMetadata& event = Define("Ab");
  event.Cooldown.emplace().Games = 1;
  const QuestionMarkInputState& state = Draw();
  const std::pair<std::int32_t, const char*> cases[] = {
      {-1, "is invalid -1"}, {2, "is invalid 2"}, {0, "is not eligible 0"}, {999, "RV option is not eligible"}};
  for (const auto& [index, complaint] : cases) {
    EXPECT_THAT([&] { Answer(state, index); }, ThrowsMessage<platform::Exception>(HasSubstr(complaint)));
  }
  EXPECT_EQ(Chosen, "");
  EXPECT_FALSE(event.IsOnCooldown(Context()));
}

TEST_F(QuestionMarks, AnAdvertGrantsEveryEligibleOptionAndThenRests) {
  Configure(&GameConfigMetadata::QuestionMarkConfig).RvOfferCooldownTime = TimeSpan::FromMinutes(5);
  QuestionMarkMetadata& event = Define("aBc");
  event.RvOptionType = QuestionMarkRvOptionType::RvClaimDouble;
  Answer(Draw(), QuestionMarkEventService::RvWatchedIndex);
  EXPECT_EQ(Chosen, "aacc");

  const QuestionMarkInputState& tooSoon = Draw();
  Clock.Now += TimeSpan::FromMinutes(5);
  EXPECT_THROW(Answer(tooSoon, QuestionMarkEventService::RvWatchedIndex), platform::Exception);
  event.RvOptionType = QuestionMarkRvOptionType::RvClaimAll;
  Answer(Draw(), QuestionMarkEventService::RvWatchedIndex);
  EXPECT_EQ(Chosen, "aaccac");
}

}  // namespace
}  // namespace engine
