/*
 * Measures how much the player's choices matter: relics, symbols, answers, bets and pledges. Each
 * measurement lets the laboratory play or try many runs, often for each hero, gathers the outcomes
 * in maps by stage, name or answer, and writes rows to the report, some with an aim to meet.
 * Trials come as one list per run and are joined before they are counted. Stages are mostly
 * counted from 0 in the data and from 1 in the report.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <functional>
#include <numeric>
#include <ranges>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "simulation/appraisal.h"
#include "simulation/career.h"
#include "simulation/crossroads.h"

namespace app {

using namespace engine;
using enum PlayerKind;

// Makes two tables: what it changes to use a relic by hand, and how many stages a relic brings
// when it is chosen after so many stages.
void MeasureRelics(Laboratory& lab, Report& report) {
  report.Title("Relics that are used by hand, or not at all, by who takes what looks best");
  for (const auto& [id, relic] : lab.Content().Relics()) {
    if (!CanBeManuallyActivated(*relic)) continue;
    double wins[2] = {};
    // The flag is also the index: wins[0] is without use, wins[1] with it. If 31 % win with it and
    // 24 % without, the row is judged by 7 points.
    for (const bool isUsed : {false, true}) {
      const auto runs = lab.Play(1200, {.Habits = {.Kind = Greedy, .DoesUseRelics = isUsed}, .OnlyRelic = relic->Name});
      wins[isUsed] = 100 * Wins(runs) / static_cast<double>(runs.size());
    }
    report.Row(relic->Name, fmt::format("{:.1f} / {:.1f} %", wins[1], wins[0]), wins[1] - wins[0], Aim{0, 20});
  }

  report.Title("Stages that a relic brings, by the stages behind when it is chosen, by who takes what looks best");
  std::map<std::pair<int, std::string>, std::vector<double>> gains;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const auto runs = lab.Repeat(
        400, [hero](TrialEngine& engine, std::uint32_t seed) { return TryRelics(engine, {.Hero = hero}, seed); });
    // Each trial counts twice: for its own relic, and for the row "any" of the same stages behind,
    // which the relics can be compared with.
    for (const RelicTrial& trial : runs | std::views::join) {
      const auto relic = lab.Content().GetRelicById(trial.Relic);
      gains[{trial.StagesBehind, ""}].push_back(trial.StagesBrought);
      gains[{trial.StagesBehind, relic->Name}].push_back(trial.StagesBrought);
    }
  }
  for (const auto& [choice, brought] : gains) {
    const auto& [stages, relic] = choice;
    report.Average(fmt::format("{}: {}", stages, relic.empty() ? "any" : relic), brought);
  }
}

// What is alike here is weighed against the satchel; what leads by far is taken without a thought.
void MeasureWorth(Laboratory& lab, Report& report) {
  // Counted from 0, so these are the second, fifth, seventh and ninth stage of the title.
  const std::vector<int> stages = {1, 4, 6, 8};
  using Gains = std::map<int, std::vector<double>>;  // in percent, by the stage
  // By rarity, then by name, then by stage. The single gains are kept until the end, when they are
  // averaged.
  std::map<RarityType, std::map<std::string, Gains>> symbols;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const RunSetUp setUp{.Hero = hero, .Habits = {.Kind = Ahead}};
    const auto runs =
        lab.Repeat(80, [&](auto& engine, std::uint32_t seed) { return AppraiseSymbols(engine, setUp, stages, seed); });
    for (const auto& [stage, appraisal] : runs | std::views::join) {
      for (const auto& [id, gain] : appraisal.GainWith) {
        const auto symbol = lab.Content().GetSymbolById(id);
        // A gain of 120 coins with the symbol against 100 without it gives 20. The divisor is at
        // least 1, so a satchel that earns nothing doesn't divide by zero.
        const double more = 100 * (gain / std::max(appraisal.GainWithout, 1.0) - 1);
        // The leading space sorts the row for the whole rarity before the names of its symbols.
        for (const std::string& name : {symbol->Name, std::string(" all of them")}) {
          symbols[symbol->Rarity][name][stage].push_back(more);
        }
      }
    }
  }
  report.Title("% more coins that a new symbol brings, in the second, fifth, seventh and ninth stage");
  for (const auto& [rarity, ofRarity] : symbols) {
    for (const auto& [name, gains] : ofRarity) {
      std::string averages;
      for (const int stage : stages) {
        const auto found = gains.find(stage);
        // A symbol may not have been appraised in every stage. The dash is as wide as a figure,
        // seven characters, so the columns stay in line.
        if (found == gains.end()) {
          averages += "      -";
          continue;
        }
        const double sum = std::accumulate(found->second.begin(), found->second.end(), 0.0);
        averages += fmt::format(" {:+6.1f}", sum / static_cast<double>(found->second.size()));
      }
      report.Row(fmt::format("{}: {}", platform::ToString(rarity), name), averages, 0);
    }
  }
}

namespace {

using AppraisedPicks = std::map<int, std::vector<PickAppraisal>>;  // by the stage

// A pick is a question as long as its answer isn't written on the cards' frames.
void TellWhatPicksAsk(const AppraisedPicks& picks, const GameMetadataController& content, Report& report) {
  // Sums up each stage's picks and reports shares of them. It relies on at least two offers a
  // pick, the one with the highest gain first, and on a gain without any of them that isn't zero.
  report.Title("What a pick of symbols asks, in a stage's first pick, by who thinks ahead");
  const auto rarityOf = [&](const PickAppraisal::Offer& offer) { return content.GetSymbolById(offer.Symbol)->Rarity; };
  for (const auto& [stage, ofStage] : picks) {
    double mixed = 0, decidedByRarity = 0, close = 0, real = 0, idle = 0, brought = 0;
    for (const auto& [without, offers] : ofStage) {
      // Rarities are compared by their order in the enumeration, the highest being the rarest.
      const RarityType rarest = std::ranges::max(offers | std::views::transform(rarityOf));
      const auto ofRarest = std::ranges::count(offers, rarest, rarityOf);
      // A pick is mixed if not all its cards share the highest rarity. Only such picks can be
      // decided by rarity, so they alone are the whole of that share: Epic, Common, Common is
      // mixed, and decided by rarity if the Epic card comes first.
      mixed += std::cmp_less(ofRarest, offers.size());
      decidedByRarity += std::cmp_less(ofRarest, offers.size()) && rarityOf(offers[0]) == rarest;
      // What the best card adds to having none. With 100 coins without a card, 130 with the best
      // and 120 with the second, the best adds 30 and the second 20. That is just two thirds, so
      // the pick is close; 120 is over 102, so it is real; 30 is over 2, so it isn't idle; and it
      // brings 30 %.
      const double best = offers[0].Gain - without;
      close += offers[1].Gain - without >= best * 2 / 3;
      real += offers[1].Gain >= 1.02 * without;
      idle += best < 0.02 * without;
      brought += 100 * best / without;
    }
    // All picks of the stage are the whole of the other shares and of the average. There is at
    // least one, because a stage is only in the map once a pick was added.
    const auto count = static_cast<double>(ofStage.size());
    const std::string name = fmt::format("stage {}", stage + 1);
    report.Share(name + ": the rarest is the best", decidedByRarity, mixed, Aim{35, 70});
    report.Share(name + ": the second best brings two thirds of that", close, count, Aim{40, 100});
    report.Share(name + ": two cards bring 2% more coins", real, count, Aim{50, 100});
    report.Share(name + ": nothing brings 2% more coins", idle, count, Aim{0, 20});
    report.Row(name + ": % more coins that the best brings", brought / count);
  }
}

// Lists the same picks by symbol instead of by stage, once for early and once for late stages. It
// relies on the same order of offers.
void TellWhatDecides(const AppraisedPicks& picks, const GameMetadataController& content, Report& report) {
  report.Title(
      "Symbols on offer, the deciders first: how often nothing else compares, how often they compare with "
      "nothing, and % more coins that they bring");
  struct Showing {
    // All are sums over the offers of one symbol. The first three count offers; Brings adds up
    // percentages and is divided by Offered in the end.
    double Offered = 0, Decides = 0, Fills = 0, Brings = 0;
  };
  for (const bool isLate : {false, true}) {
    std::map<std::string, Showing> showings;
    for (const auto& [stage, ofStage] : picks) {
      // Of the stages that MeasureQuestions asks for, 0, 2 and 4 are early, 6 and 8 are late.
      if ((stage >= 5) != isLate) continue;
      for (const auto& [without, offers] : ofStage) {
        const double best = offers[0].Gain - without;
        for (std::size_t i = 0; i < offers.size(); ++i) {
          Showing& showing = showings[content.GetSymbolById(offers[i].Symbol)->Name];
          ++showing.Offered;
          // Only the first offer can decide, and only if the second adds less than two thirds of
          // what it adds. If they add 30, 15 and 9, the first decides, since 15 is below 20, and
          // the third fills, since 9 is below 10. The second does neither.
          showing.Decides += i == 0 && offers[1].Gain - without < best * 2 / 3;
          showing.Fills += i > 0 && offers[i].Gain - without < best / 3;
          showing.Brings += 100 * (offers[i].Gain / without - 1);
        }
      }
    }
    std::vector<std::pair<std::string, Showing>> sorted(showings.begin(), showings.end());
    // What decides more often than it fills comes first; what mostly fills comes last.
    std::ranges::sort(sorted, std::greater(), [](const auto& it) { return it.second.Decides - it.second.Fills; });
    for (const auto& [symbol, showing] : sorted) {
      const auto& [offered, decides, fills, brings] = showing;
      report.Row(fmt::format("{}: {}", isLate ? "late" : "early", symbol),
                 fmt::format("{:.0f} and {:.0f} of {:.0f} {:+6.1f}", decides, fills, offered, brings / offered), 0);
    }
  }
}

}  // namespace

// Appraises picks with every hero, puts them together by stage, and makes both tables from the
// same picks, so that their figures belong together.
void MeasureQuestions(Laboratory& lab, Report& report) {
  AppraisedPicks picks;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const RunSetUp setUp{.Hero = hero, .Habits = {.Kind = Ahead}};
    const auto runs = lab.Repeat(
        400, [&](auto& engine, std::uint32_t seed) { return AppraisePicks(engine, setUp, {0, 2, 4, 6, 8}, seed); });
    for (const auto& [stage, pick] : runs | std::views::join) picks[stage].push_back(pick);
  }
  TellWhatPicksAsk(picks, lab.Content(), report);
  TellWhatDecides(picks, lab.Content(), report);
}

// Makes three tables: what a stage's picks are worth to pay its toll, how luck shifts the rarities
// on offer, and whether it helps to skip poor picks.
void MeasurePicks(Laboratory& lab, Report& report) {
  report.Title("Players who pay a stage, with its picks of symbols and without, by who takes what looks best");
  const auto play = [&](const Habits& habits) { return lab.Play(1600, {.Habits = habits}); };
  // Played once and used twice: to compare with the players who miss a stage's picks, and with the
  // patient ones.
  const auto usual = play({});
  // Starts at the second stage, which has the index 1, and ends at the tenth.
  for (int stage = 1; stage < 10; ++stage) {
    const double with = PercentWhoPay(usual, stage);
    const double without = PercentWhoPay(play({.StageWithoutPicks = stage}), stage);
    report.Row(fmt::format("stage {}", stage + 1), fmt::format("{:.0f} / {:.0f} %", with, without), without);
  }

  report.Title("Symbols on offer after seven stages, by luck: Common, Rare, Epic and Legendary");
  // The place in the array is the value of the rarity, so the columns depend on the order of the
  // enumeration: Common, Rare, Epic, Legendary.
  std::map<int, std::array<double, 4>> offers;
  for (const auto& run : lab.Repeat(400, [](auto& engine, auto seed) { return TryLuck(engine, {}, seed); })) {
    for (const auto& [luck, rarities] : run) {
      for (const RarityType rarity : rarities) ++offers[luck][static_cast<std::size_t>(rarity)];
    }
  }
  for (const auto& [luck, counts] : offers) {
    // One percent of all offers of this luck, so that a count divided by it is a percentage: of
    // 400 offers, 240 make 240 / 4 = 60 %.
    const double percent = (counts[0] + counts[1] + counts[2] + counts[3]) / 100;
    report.Row(fmt::format("×{}", luck),
               fmt::format("{:.0f} / {:.0f} / {:.0f} / {:.0f} %", counts[0] / percent, counts[1] / percent,
                           counts[2] / percent, counts[3] / percent),
               counts[0] / percent);
  }

  report.Title("Stages that it brings to skip picks of nothing but Common symbols");
  for (const int patience : {1, 2, 4, 100}) {
    const auto patient = play({.Patience = patience});
    std::vector<double> gains;
    for (std::size_t i = 0; i < usual.size(); ++i) {
      // Compares run by run, not average with average: a run of 7 stages against the usual one of
      // 6 at the same place gives 1. So both lists must be equally long and in the same order.
      gains.push_back(patient[i].StagesCompleted - usual[i].StagesCompleted);
    }
    report.Average(fmt::format("at most {} in a row", patience), gains);
  }
}

// Counts over all heroes how often each symbol was offered and how often it was the best, and
// beside that the late picks that offered nothing good.
void MeasureSymbols(Laboratory& lab, Report& report) {
  report.Title("How often a symbol is the best of those on offer, to who thinks ahead");
  std::map<std::string, std::pair<double, double>> bestOf;  // and of how many
  int latePicks = 0;
  int poorPicks = 0;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    for (const RunRecord& run : lab.Play(400, {.Hero = hero, .Habits = {.Kind = Ahead}})) {
      for (const auto& [symbol, isBest] : run.Offers) {
        // The flag adds 1 if the symbol was the best and 0 if not, while the second number counts
        // every offer.
        bestOf[symbol].first += isBest;
        ++bestOf[symbol].second;
      }
      latePicks += run.LatePicks;
      poorPicks += run.PoorLatePicks;
    }
  }
  report.Share("late picks of nothing but plain Common symbols", poorPicks, latePicks, Aim{0, 10});
  for (const auto& symbol : lab.Records().Symbols) {
    // Symbols that were never offered have no share to report. Asking first also keeps the lookups
    // below from adding empty entries.
    if (!bestOf.contains(symbol->Name)) continue;
    // Hardly anything compares with a Legendary one, which is why they are rare.
    const double highest = symbol->Rarity == RarityType::Legendary ? 100 : 90;
    report.Share(symbol->Name, bestOf[symbol->Name].first, bestOf[symbol->Name].second, Aim{2, highest, true});
  }
}

// Follows whole careers, because what a player sees again depends on the run before. It gathers
// one figure a career for the kinds and for the most frequent symbol, and one for each pair of
// successive runs for what is known.
void MeasureVariety(Laboratory& lab, Report& report) {
  report.Title("Symbols on offer in a player's first five runs, by who thinks ahead");
  constexpr int Lessons = 2;
  constexpr int Runs = 5;
  const auto careers = lab.Repeat(160, [](TrialEngine& engine, std::uint32_t seed) {
    const Habits habits = {.Kind = Ahead, .Earns = 1.3, .DoesReroll = true};
    // The career plays seven runs. The first two are dropped below, which leaves five.
    return Career(engine, habits, seed).Play(/*days=*/1, Lessons + Runs).Runs;
  });
  std::vector<double> kinds, most, known;
  for (const auto& runs : careers) {
    std::map<std::string, double> offers, lastOffers;
    for (const RunRecord& run : runs | std::views::drop(Lessons)) {
      std::map<std::string, double> ofRun;
      for (const RunRecord::Offer& offer : run.Offers) ++ofRun[offer.Symbol], ++offers[offer.Symbol];
      double again = 0;
      // Counts cards, not kinds: if a run offers one symbol twice and another once, and the run
      // before had only the first, 2 of 3 cards are known, which makes 67 %.
      for (const auto& [symbol, times] : ofRun) again += lastOffers.contains(symbol) ? times : 0;
      // The first run has none before it and gives no figure. The divisor is at least 1 for a run
      // without offers.
      if (!lastOffers.empty()) known.push_back(100 * again / std::max(static_cast<double>(run.Offers.size()), 1.0));
      // Only now, after the comparison, does this run become the one before. The map isn't needed
      // any more and can be moved.
      lastOffers = std::move(ofRun);
    }
    kinds.push_back(static_cast<double>(offers.size()));
    most.push_back(std::ranges::max(offers | std::views::values));
  }
  report.Average("kinds of them", kinds);
  report.Average("times that the most frequent one comes", most);
  report.Average("% of a run's cards that the run before had offered, too", known);
}

// Tries all answers to a question in the same situation and compares each with the average of the
// others, so that a good or bad run weighs on all of them alike.
void MeasureAnswers(Laboratory& lab, Report& report) {
  report.Title(
      "Stages that an answer brings, against the other answers to the same question, by who takes what looks best");
  std::map<std::pair<std::string, std::int32_t>, std::vector<double>> answers;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const auto runs = lab.Repeat(800, [hero](TrialEngine& engine, std::uint32_t seed) {
      return TryAllAnswers(engine, {.Hero = hero, .Habits = {.DoesReroll = true}}, seed);
    });
    for (const AnswerTrial& trial : runs | std::views::join) {
      const std::string question = lab.FileOf(*lab.Content().GetQuestionMarkEventById(trial.Question));
      double all = 0;
      for (const auto& [answer, stages] : trial.StagesByAnswer) all += stages;
      // A question needs two answers or more, or there would be nothing to compare with and this
      // would be 0.
      const auto others = static_cast<double>(trial.StagesByAnswer.size() - 1);
      for (const auto& [answer, stages] : trial.StagesByAnswer) {
        // With 6, 8 and 7 stages the sum is 21. The second answer then brings 8 - 13 / 2 = 1.5
        // stages more than the others.
        answers[{question, answer}].push_back(stages - (all - stages) / others);
      }
    }
  }
  for (const auto& [answer, gains] : answers) {
    report.Average(fmt::format("{} {}, {} times", answer.first, answer.second + 1, gains.size()), gains,
                   Aim{-0.3, 0.3});
  }
}

namespace {

// Stages that are begun by who could pay their usual toll so many times over, at the pace of the one before.
struct Lead {
  // Lost is part of InTheLastTwo, which also counts stages that were paid with at most one spin to
  // spare.
  double Stages = 0, Lost = 0, InTheLastTwo = 0;
};

// Finds the stages that were begun with a lead, and tells how many of them were lost or narrowly
// paid, and how many runs with several leads were won.
void TellWhetherTheStrongFear(const std::vector<RunRecord>& runs, const GameMetadataController& content,
                              Report& report) {
  // Counted from 0, so the fourth stage is the first that counts. There is always a stage before
  // it to take the pace from.
  constexpr std::size_t FirstStage = 3;
  const QuestionMarkConfig& config = *content.GameConfig().QuestionMarkConfig;
  std::map<std::size_t, Lead> leads;
  double strong = 0, won = 0;
  for (const RunRecord& run : runs) {
    const WorldMetadata& world = *content.GetWorldById(run.World);
    int led = 0;
    // A lost run ends before the world does, and a run may go on beyond the target. Both bounds
    // are needed.
    for (std::size_t i = FirstStage; i < run.Stages.size() && std::cmp_less(i, world.TargetStagesToComplete); ++i) {
      const StageMetadata& stage = *world.StageAt(static_cast<std::int64_t>(i));
      const bool isLast = std::cmp_equal(i + 1, world.TargetStagesToComplete);
      // The last stage has a threshold of its own.
      const double least = isLast ? config.AheadFrom : config.FarAheadFrom;
      // Someone who earned 50 coins a spin and now has 5 spins can expect 250. Against a cost of
      // 100 and a threshold of 2 that is a lead, because 250 isn't less than 200.
      if (run.Stages[i - 1].CoinsASpin * stage.Spins < least * static_cast<double>(stage.Cost)) continue;
      ++led;
      // Completed stages are a count and i is an index: with 6 stages completed, the stage with
      // the index 6 was begun but not paid.
      const bool isLost = std::cmp_less_equal(run.StagesCompleted, i);
      // Adds to the stage and to the total. Stages are counted from 1 here, so the key 0 is free
      // for the total and comes first. Both pointers stay valid, because a map doesn't move its
      // entries when others are added.
      for (Lead* const all : {&leads[i + 1], &leads[0]}) {
        ++all->Stages, all->Lost += isLost, all->InTheLastTwo += isLost || run.Stages[i].SpinsToSpare <= 1;
      }
    }
    // Three leads or more make a strong run, and the share below is taken of these runs alone.
    strong += led >= 3, won += led >= 3 && run.IsWon;
  }
  for (const auto& [stage, lead] : leads) {
    const std::string what = stage == 0 ? "all such stages" : fmt::format("stage {}", stage);
    report.Row(fmt::format("{}, {} times, {:.0f} % lost", what, lead.Stages, 100 * lead.Lost / lead.Stages),
               100 * lead.InTheLastTwo / lead.Stages, Aim{60, 100});
  }
  report.Share("runs with three of them that are won", won, strong, Aim{65, 85});
}

// Beside the chance to pay the next toll of who takes what is sure, and the stages that it brings in the end.
void TellOfOffers(Laboratory& lab, const std::vector<std::vector<BetTrial>>& runs, Aim aim, Report& report) {
  struct Won {
    // Sums over the trials; tell divides them by Times. Sure and Won add up chances rather than
    // outcomes.
    double Times = 0, Toll = 0, Sure = 0, Won = 0, StagesBrought = 0;
  };
  std::map<std::pair<std::string, std::int32_t>, Won> offers;
  std::map<int, Won> stages;
  for (const BetTrial& trial : runs | std::views::join) {
    const std::string question = lab.FileOf(*lab.Content().GetQuestionMarkEventById(trial.Question));
    // Each trial goes into two tables, one by question and answer, the other by the stages behind.
    for (Won* const all : {&offers[{question, trial.Answer}], &stages[trial.StagesBehind]}) {
      all->Times += 1, all->Toll += trial.Toll, all->Sure += trial.ChanceToPay, all->Won += trial.ChanceToWin;
      all->StagesBrought += trial.StagesBrought;
    }
  }
  const auto tell = [&](const std::string& what, const Won& all) {
    // The chance to win is what the aim judges; the rest stands in the name for comparison. Two
    // trials with chances of 0.5 and 0.7 give 60 %.
    report.Row(fmt::format("{}, {} times, toll ×{:.1f}, else {:.0f} %, {:+.1f} stages", what, all.Times,
                           all.Toll / all.Times, 100 * all.Sure / all.Times, all.StagesBrought / all.Times),
               100 * all.Won / all.Times, aim);
  };
  // Answers are counted from 0 and shown from 1. The stages behind are a number of stages already
  // and are shown as they are.
  for (const auto& [offer, all] : offers) tell(fmt::format("{} {}", offer.first, offer.second + 1), all);
  for (const auto& [stage, all] : stages) tell(fmt::format("after stage {}", stage), all);
}

}  // namespace

// In doubt, whatever the satchel: so even the strongest has something to fear.
void MeasureBets(Laboratory& lab, Report& report) {
  report.Title("Bets that are won by who reads their cards");
  const auto& bets = lab.Content().GameConfig().QuestionMarkConfig->Bets;
  const auto runs = lab.Repeat(160, [&bets](TrialEngine& engine, std::uint32_t seed) {
    return TryBets(engine, {.Habits = {.Kind = Thorough, .DoesReroll = true}}, seed, bets);
  });
  TellOfOffers(lab, runs, Aim{50, 80}, report);
}

// Whoever is behind should have a fair chance again, but no certainty.
void MeasurePledges(Laboratory& lab, Report& report) {
  report.Title("Tolls that are paid after a pledge, by who thinks ahead");
  const auto& pledges = lab.Content().GameConfig().QuestionMarkConfig->Pledges;
  const auto runs = lab.Repeat(800, [&pledges](TrialEngine& engine, std::uint32_t seed) {
    // Even seeds play the hero's first world and odd ones the second, so both have the same weight
    // if the seeds follow each other.
    const int world = static_cast<int>(seed % 2);
    return TryBets(engine, {.World = world, .Habits = {.Kind = Ahead, .DoesReroll = true}}, seed, pledges);
  });
  TellOfOffers(lab, runs, Aim{30, 70}, report);
}

// Whoever has a strong satchel: who takes the calm road meets the tolls that the map has told.
void MeasureLeads(Laboratory& lab, Report& report) {
  // The two rounds differ only in whether the player bets, so their tables can be held against
  // each other.
  for (const bool doesBet : {true, false}) {
    report.Title(fmt::format("Stages of who is far ahead and {} that are decided by their last two spins",
                             doesBet ? "bets" : "takes what is sure"));
    std::vector<RunRecord> played;
    for (const auto& [hero, record] : lab.Content().Heroes()) {
      const auto ofHero = lab.Play(160, {.Hero = hero,
                                         .Habits = {.Kind = Ahead, .DoesBet = doesBet, .DoesReroll = true},
                                         .ExtraSymbols = {"Leviathan", "Crown", "Swan"}});
      // The runs of all heroes are put together before they are judged, so there is one table a
      // round and not one a hero.
      std::ranges::copy(ofHero, std::back_inserter(played));
    }
    TellWhetherTheStrongFear(played, lab.Content(), report);
  }
}

}  // namespace app
