/*
 * Plays question marks in a running client and checks what the player sees, pays and receives. A
 * test either stops a save at one question with AtQuestion before the client starts, or lets a run
 * begin and pushes the question in with Ask. It then taps on words on the screen, waits with Until
 * for the next ones, and compares counters and symbols. Shown counters can trail the stored
 * amounts, and the engine's store can be ahead of the client, so it matters which of them a check
 * reads and how long it has waited.
 */
#include <regex>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/board/slot_items_controller.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/screens/question_mark/option_view_getter.h"
#include "engine/api/forecast.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/core/files.h"
#include "platform/text/characters.h"
#include "platform/ui/graphic.h"
#include "robot/autoplay.h"
#include "robot/legibility.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/client/support/tiles.h"
#include "tests/support/loaded_content.h"

namespace client {

namespace {

// The result refers to the caller's own save, so a temporary has to be used up within the same
// expression, as in GamePlayer player(AtQuestion(Save(), "night_market")).
Save& AtQuestion(Save&& save, const std::string& file) {
  const std::string text = platform::ReadFile(platform::SourcePath("content/question_marks/" + file + ".json"));
  auto& state = save.WaitFor<engine::QuestionMarkInputState>();
  for (const auto& question : save.Content.QuestionMarkEvents) {
    // The content file's text is searched for the id of each known question mark, which spares
    // parsing it. The state is a reference into the save, so this write picks the question. Where
    // no id matches, the state keeps the one it had.
    if (text.find("\"Id\": \"" + question->Id.ToString()) != text.npos) state.QuestionMarkMetadataId = question->Id;
  }
  return save;
}

// Opens a question mark in the middle of a run, whatever the run is waiting for.
void Ask(const GamePlayer& player, const QuestionMarkAsset& asset, bool hasAdvert = false) {
  const auto question = platform::Make<engine::QuestionMarkInputState>();
  question->QuestionMarkMetadataId = asset.Data().Id;
  question->HasRvOption = hasAdvert;
  auto& queue = player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->InputQueue;
  // Engine and client get the same state. At the front of the queue it comes before whatever the
  // run was waiting for, and the controller then turns the client to it.
  queue.AddNewInputState(question, /*isFirst=*/true);
  player.Get<IMainGameStateController>().InterruptPreSpinInputState(question);
}

// Changes the data of a question mark. For example, none of the game's own costs gems, so a test has to change one.
const QuestionMarkAsset& TellOtherwise(const GamePlayer& player, const std::string& file,
                                       platform::FunctionRef<void(engine::QuestionMarkMetadata&)> change) {
  const auto& all = player.Get<VarnholdResourceProvider>().GetAllQuestionMarks();
  // The file stem has to exist, because the result of the search is dereferenced at once. A change
  // that does nothing turns this function into a plain lookup.
  const QuestionMarkAsset& asset = **std::ranges::find(all, file, [](const auto& one) { return one->FileStem(); });
  // This writes to the asset's own data and not to a copy, so it has to happen before Ask puts the
  // question on the screen.
  change(const_cast<engine::QuestionMarkMetadata&>(asset.Data()));
  return asset;
}

// Reads the counter as it is drawn, which can trail the stored amount while a payment is still on
// its way. Let the run settle before comparing, for example with Play(0).
std::int64_t GemsShown(const GamePlayer& player) {
  return player.Get<PlayerDataController>().HardCurrency().Visual().Value();
}
std::int64_t FlorinsShown(const GamePlayer& player) {
  return player.Get<PlayerDataController>().SoftCurrency().Visual().Value();
}

// The inventory's list can hold empty pointers, so its size may be larger than the number of
// symbols.
std::ptrdiff_t Symbols(const GamePlayer& player) {
  const auto& symbols = player.Get<GameDataController>().Inventory().Value().Symbols;
  return std::ranges::count_if(symbols, [](const auto& symbol) { return static_cast<bool>(symbol); });
}

// Takes the highest instance id for the newest symbol, which holds as long as ids grow with each
// symbol created. There has to be at least one symbol.
std::string NewestSymbol(const GamePlayer& player) {
  const auto& symbols = player.Get<SpinContext>().Symbols();
  return std::ranges::max_element(symbols, {}, [](const auto& entry) { return entry.first; })->second->Asset.Name();
}

TEST(QuestionMark, IsAskedAgainAfterARestartAndPaysOnce) {
  GamePlayer player(AtQuestion(Save(), "sunken_strongbox"));
  player.Until("Grab 120");
  player.Restart();
  // Read after the restart, so that the difference holds just what this answer brings. Being paid
  // twice would give 80 instead of 40.
  const std::int64_t before = FlorinsShown(player);
  player.Tap("Grab 120");
  player.Tap("accept");
  player.Play(0);
  EXPECT_EQ(FlorinsShown(player), before + 40);
}

TEST(QuestionMark, WhoeverIsAskedForMarksSeesHowManyThereAre) {
  // 1234 is unlike the prices 30 and 20 on the options, so finding it on the screen means that the
  // counter is there.
  const auto withMarks = [](Save& save) { save.Game().Inventory.InGameCurrencyAmount = 1'234; };
  GamePlayer player(AtQuestion(Save(), "night_market").Then(withMarks));
  player.Until("Pay 30");
  player.Until("1234");
  player.Tap("topBarSettingButton");
  player.Tap("close");  // the counter doesn't cover this button
  player.Tap("Pay 20");
  player.Until([&] { return !player.Sees("1214"); }, "their counter has left");
}

TEST(QuestionMark, AnOptionTellsHowManyCoinsItWouldTakeNow) {
  GamePlayer player(Save().Then([](Save& save) { save.Game().StageData.Balance = 10; }));
  const auto quarter = platform::Make<engine::MultiplyBalanceAction>();
  // The ratio is what remains, not what is taken: 10 * 0.75 leaves 7.5, so 2.5 go and the option
  // shows 3. Both 0.75 and 2.5 are exact as floats, so no rounding error can disturb the result.
  quarter->NewBalanceRatio = 0.75f;
  const auto action = platform::Make<engine::GameActionQuestionMarkAction>();
  action->ToPerform = quarter;
  const auto option = platform::Make<engine::QuestionMarkOptionMetadata>();
  option->ToPerform = action;
  const auto numbers = player.Get<QuestionMarkOptionClientViewGetter>().GetClientViewData(*option);
  ASSERT_THAT(numbers, testing::SizeIs(1));
  EXPECT_EQ(numbers[0].Value, "3") << "2.5, rounded up";
}

TEST(QuestionMark, ABarterShowsWhatItHasBrought) {
  GamePlayer player(AtQuestion(Save(), "pawnbroker"));
  player.Until("Swap 2");
  player.Tap("Swap 2");
  // Each symbol is given in a step of its own. Its popup has to close before the next tile is
  // tapped, or it would still cover the tiles.
  for (const char* const given : {"Minnow", "Frog"}) {
    TapTile(player, given);
    player.Tap("confirm");
    player.UntilClosed("EntityInfoPopup");
  }
  player.Tap("confirmButton");
  player.Until("Thank you");
  // What the barter brings is looked up by its id at each check and not named here, so the test
  // holds for whichever symbol comes. The " +" after the name tells its description from a mere
  // mention of it.
  const auto tells = [&](const std::string& text) { return text.find(NewestSymbol(player) + " +") != text.npos; };
  player.Until([&] { return std::ranges::any_of(robot::VisibleTexts(), tells); }, "it is told what it pays and does");
  player.Tap("tile");
  player.Until([&] { return player.IsOpen("EntityInfoPopup"); }, "it tells all about itself");
  player.Tap("close");
  player.Tap("accept");
  player.Play(0);
}

TEST(QuestionMark, AsksOnlyOnceWhomToCopyWhereChanceCopiesAnother) {
  GamePlayer player(AtQuestion(Save(), "still_pool"));
  player.Tap("Copy a symbol of your choice");
  player.Until([&] { return player.CanTap("entity_tile"); }, "the symbols are offered");
  TapTile(player, WordsOfShownTiles().front());
  player.Tap("confirm");
  // After one choice the closing words have to come by themselves. If the game asked a second
  // time, this wait wouldn't end, because nothing here answers again.
  player.Until("Onwards");
}

TEST(QuestionMark, TellsWhatItTookAlsoWhereAChoiceOfSymbolsFollows) {
  GamePlayer player(AtQuestion(Save(), "will_o_the_wisp"));
  // Names are copied before the bargain, because a symbol that was taken can't be asked for its
  // name later. Erasing those that are still there afterwards leaves the lost one, and new symbols
  // don't matter, as their ids were never in the map.
  std::map<engine::InstanceId, std::string> lost;
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) lost[id] = symbol->Asset.Name();
  player.Tap("copy 1");
  player.Until([&] { return player.CanTap("entity_tile"); }, "the symbols are offered");
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) lost.erase(id);
  ASSERT_EQ(lost.size(), 1u);
  TapTile(player, WordsOfShownTiles().front());
  player.Tap("confirm");
  player.Until("two lights home");
  // Long enough for the picture of the lost symbol to go, so that the words have to stand on their
  // own.
  player.Wait(5);
  EXPECT_TRUE(player.Sees("Lost: " + lost.begin()->second)) << "also once its picture has gone";
}

TEST(QuestionMark, AnAdvertGivesAllOnlyWhenItIsWatched) {
  using enum sandbox::SimulatedAdverts::Outcome;
  GamePlayer player(Save().AfterStages(1));
  // One outcome for each showing: the first advert is skipped, the second is watched to its end.
  player.Get<sandbox::SimulatedAdverts>().Script = {Skip, Watch};
  const std::int64_t before = FlorinsShown(player);
  Ask(player, TellOtherwise(player, "sunken_strongbox", [](auto&) {}), /*hasAdvert=*/true);
  player.Tap("Take them all");
  player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  player.Tap("Tap to continue");
  player.Tap("Take them all");
  player.Tap("Collect");
  player.Play(0);
  // The count began before the first advert, so exactly 40 also shows that the skipped one brought
  // nothing.
  EXPECT_EQ(FlorinsShown(player), before + 40);
  EXPECT_EQ(NewestSymbol(player), "Pearl");
}

TEST(QuestionMark, WhatCannotBePaidIsNotSentUntilItsGemsAreBought) {
  const auto withoutMarks = [](Save& save) { save.Game().Inventory.InGameCurrencyAmount = 0; };
  GamePlayer player(Save().Since(14).AfterStages(1).Then(withoutMarks));
  const auto asksForGems = [](engine::QuestionMarkMetadata& question) {
    const auto price = platform::Make<engine::AddCurrencyAction>();
    // A price is a negative amount to add. Together with the hard currency below, the first option
    // now costs 5 gems.
    price->AmountToAdd = engine::Constant(-5);
    const auto type = platform::Make<engine::ConstGameResourceValueProvider>();
    type->ResourceType = engine::MetaGameResourceType::HardCurrency;
    price->CurrencyType = type;
    const auto action = platform::Make<engine::GameActionQuestionMarkAction>();
    action->ToPerform = price;
    const auto option = platform::Make<engine::QuestionMarkOptionMetadata>();
    option->ToPerform = action;
    question.Options.front() = option;
  };
  Ask(player, TellOtherwise(player, "night_market", asksForGems));
  player.Tap("charms on all cards");
  player.Tap("Epic symbols");
  player.Until("Not enough gems");
  player.Tap("Buy");
  // The bought gems have to reach the counter before it is read. If it were still rising, the
  // later value could be higher than this one and hide the payment.
  player.Wait(4);
  const std::int64_t bought = GemsShown(player);
  player.Tap("Epic symbols");
  player.Play(0);
  EXPECT_LT(GemsShown(player), bought);
}

TEST(QuestionMark, ShowsTheSymbolsThatComeAndGo) {
  GamePlayer player(AtQuestion(Save(), "still_pool"));
  // The count stays the same because one symbol leaves and a Pearl comes. That is why the type is
  // checked in the engine's inventory as well: the number alone would also fit if nothing had
  // happened.
  const auto before = Symbols(player);
  player.Tap("eventInventory");
  player.Until("Symbols: " + std::to_string(before));
  player.Tap("close");
  player.Tap("Lose 1 random symbol");
  player.Play(0);
  EXPECT_EQ(Symbols(player), before);
  const auto& symbols = player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.Symbols();
  const auto isPearl = [pearl = Save().IdOf("Pearl")](const auto& it) { return it && it->TypeId() == pearl; };
  EXPECT_EQ(std::ranges::count_if(symbols, isPearl), 1);
}

TEST(QuestionMark, KeepsSilentAboutWhoComesAndGoesWithAStage) {
  for (const char* const name : {"Fog", "Bog Imp"}) {
    Save save;
    // Copied out of the save, which is moved into the player below while the id is still needed.
    const platform::Guid guest = save.IdOf(name);
    save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(guest));
    save.Game().GameSessionData.StagesCompleted = 6;
    GamePlayer player(AtQuestion(std::move(save), "lock_keeper"));
    // The end of a hard stage has removed the symbol. The client learns of it only from the engine's next answer.
    auto& symbols = player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.Symbols();
    std::erase_if(symbols, [&guest](const auto& symbol) { return symbol && symbol->TypeId() == guest; });
    player.Tap("first");
    player.Until("chalks your name");
    // The name must not turn up late either, so the check gives a message time to appear.
    player.Wait(1);
    EXPECT_FALSE(player.Sees(name));
  }
}

TEST(QuestionMark, KeepsSilentAboutWhomAnEarlierBargainBrings) {
  Save save;
  const platform::Guid weasel = save.IdOf("Weasel");
  save.WithTheStagePaid().Game().StageData.WasAwarded = true;
  save.Game().GameSessionData.StagesCompleted = 1;
  // This modifier stands for the earlier bargain: it brings the Weasel from the side of the
  // engine, while the question itself is being answered.
  save.Game().ActiveModifiers.RegisterModifier(
      save.Context(), platform::Make<engine::TemporalSymbolsGameModifier>(
                          platform::Guid::New(), engine::SourceType::StageEndEvent, std::vector{weasel}));
  GamePlayer player(AtQuestion(std::move(save), "lock_keeper"));
  player.Tap("first");
  player.Until("chalks your name");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Weasel"));
  const auto& symbols = player.Get<EngineHost>().Store().GetCurrentlyActiveGame()->Inventory.Symbols();
  // Proves that the Weasel really came. Without this, the silence above would also pass if nobody
  // had arrived.
  EXPECT_TRUE(std::ranges::any_of(symbols, [&](const auto& it) { return it && it->TypeId() == weasel; }));
}

TEST(QuestionMark, TellsHowChanceHasDecided) {
  std::set<bool> ends;
  // Tries the seeds 1, 29, 57 and so on until the set holds both a win and a loss. There is no
  // upper limit, so both ends have to be within reach of the dice.
  for (std::uint32_t seed = 1; ends.size() < 2; seed += 28) {  // these seeds begin on the same day
    GamePlayer player(AtQuestion(Save(), "dice_den"), {.Seed = seed});
    player.Tap("first");
    player.Until("Onwards");
    const bool hasWon = player.Sees("You won");
    EXPECT_EQ(player.Sees("You lost"), !hasWon);
    player.Tap("Onwards");
    // A win leads on to a picker with Legendary symbols, while a loss just closes the window, so
    // either of the two ends the wait.
    player.Until([&] { return player.IsOpen("Picker") || !player.IsOpen("QuestionMarkEvent"); }, "the run goes on");
    player.Wait(1);
    EXPECT_EQ(player.Sees("Legendary"), hasWon);
    ends.insert(hasWon);
  }
}

TEST(QuestionMark, ShowsAllThatItHasBroughtUntilThePlayerGoesOn) {
  GamePlayer player(AtQuestion(Save(), "broken_dyke"));
  player.Tap("Lose all your symbols");
  player.Until("Onwards");
  player.Wait(3);
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) {
    EXPECT_TRUE(player.Sees(symbol->Asset.Name())) << symbol->Asset.Name();
  }
  player.Tap("Onwards");
  player.Play(0);
  // The symbols are fetched again, because the run has gone on since the first loop and the board
  // has to match what is owned now.
  for (const auto& [id, symbol] : player.Get<SpinContext>().Symbols()) {
    EXPECT_TRUE(player.Get<SlotItemsController>().Get(id)->GetNode().IsActive()) << "the board shows what is owned";
  }
}

// Checks that the words in brackets after a booster's name are its own description.
void ExpectItsOwnWords(const GamePlayer& player, const std::string& option) {
  // Finds a tag such as <#name> and the last brackets after it: from "<#name>... (Does this)" it
  // takes "name" and "Does this". The expression is static so that it is compiled once and not for
  // each option.
  static const std::regex inBrackets(R"(.*<#([^>]+)>.*\((.*)\))");
  std::smatch found;
  // An option without such a tag and brackets has nothing to compare and passes.
  if (!std::regex_search(option, found, inBrackets)) return;
  const auto& boosters = player.Get<VarnholdResourceProvider>().GetAllBoosters();
  const auto isNamed = [&](const auto& booster) {
    // Tags hold the untranslated name in lower case, so the lookup works in whichever language the
    // test runs.
    return platform::Lowered(booster->NonLocalizedName()) == found[1].str();
  };
  // The brackets leave out the full stop that ends the description, so it is added before
  // comparing. The tag has to name a booster, as the result of the search is used unchecked.
  EXPECT_EQ((*std::ranges::find_if(boosters, isNamed))->TranslatedInfo(), found[2].str() + ".");
}

// The parameter is the language in which the client starts.
struct QuestionMarks : testing::TestWithParam<const char*> {};

// Chooses options at random, and plays through everything that follows from them.
TEST_P(QuestionMarks, EveryOneCanBeReadAndAnswered) {
  GamePlayer player(Save().WithGems(500).AfterStages(1), {.Language = GetParam()});
  auto questions = player.Get<VarnholdResourceProvider>().GetAllQuestionMarks();
  // The Hermit's Vow comes last, because afterwards the player can't use what other question marks give.
  std::ranges::partition(questions, [](const auto& asset) { return asset->FileStem() != "hermits_vow"; });
  for (const auto& asset : questions) {
    SCOPED_TRACE(asset->QuestionMarkTitle());
    // Finishes what the previous question set off, so that the next one isn't pushed in among its
    // pickers and popups. The call after the loop does the same for the last question.
    player.Play(0);
    Ask(player, *asset);
    player.Until(asset->QuestionMarkTitle());
    player.Wait(0.5f);
    EXPECT_THAT(robot::IllegibleTexts(), testing::IsEmpty());
    for (const auto& option : asset->Options()) ExpectItsOwnWords(player, option.OptionText());
  }
  player.Play(0);
}
INSTANTIATE_TEST_SUITE_P(Languages, QuestionMarks, testing::Values("English", "Spanish"));

}  // namespace

}  // namespace client
