/*
 * Checks how question mark events are drawn, answered and put to rest. Each test defines events by
 * a string of letters, draws one into the run's queue and answers it by the index of an option.
 * The options add their letters to one string of the fixture, which thus shows what was granted,
 * how often and in which order. Cooldowns are driven by hand through the player's stage counter
 * and the bench's clock.
 */
#include "engine/logic/run/question_mark_service.h"

#include <map>

#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/model/run/input_states.h"
#include "tests/support/game_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using platform::TimeSpan;
using testing::HasSubstr;
using testing::ThrowsMessage;

// An option that writes down its letter when it is chosen. An option with a capital letter is not eligible.
struct Letter final : IQuestionMarkOptionMetadata {
  Letter(char letter, std::string& chosen) : Own(letter), Chosen(chosen) {}
  void PerformChoice(const IGameContext&) const override { Chosen += Own; }
  // In ASCII the capitals come before the small letters: 'B' is 66 and 'a' is 97.
  bool IsChoiceEligible(const IGameContext&) const override { return Own >= 'a'; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  char Own;
  std::string& Chosen;
};

struct QuestionMarks : testing::Test, GameBench {
  // The events of the loaded content would otherwise be drawn among those of the tests.
  QuestionMarks() { Content.QuestionMarkEvents.clear(); }

  // The loaded content shares the returned event, so a test can still set its cooldown or advert
  // after the Load in here.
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
    // Unanswered questions stay in the queue, so the one just drawn is the last.
    return *Queued<QuestionMarkInputState>().back();
  }

  void Answer(const QuestionMarkInputState& state, std::int32_t index) {
    Get<QuestionMarkEventService>().HandleQuestionMarkEventSelection(Context(), state, index);
  }

  std::string Chosen;
};

TEST_F(QuestionMarks, OneOnCooldownGivesWayToTheFallbackPool) {
  // It has no eligible option and can be drawn just as a fallback, which makes the two events easy
  // to tell apart.
  const Guid ineligible = Define("A").Id;
  Configure(&GameConfigMetadata::QuestionMarkConfig).FallbackPool = {ineligible};
  QuestionMarkMetadata& event = Define("Ab");
  event.Cooldown.emplace().Stages = 2;

  // Index 1 is the 'b'. The event rests at stage counter 1 and is back at 2, as its cooldown asks
  // for two stages.
  Answer(Draw(), 1);
  EXPECT_EQ(Chosen, "b");
  Player.Cooldown.StageCounter = 1;
  EXPECT_EQ(Draw().QuestionMarkMetadataId, ineligible);
  Player.Cooldown.StageCounter = 2;
  EXPECT_EQ(Draw().QuestionMarkMetadataId, event.Id);
}

TEST_F(QuestionMarks, EachThatIsEligibleIsDrawnAsOftenAsTheOthers) {
  Define("A");
  std::map<Guid, int> drawn = {{Define("a").Id, 0}, {Define("ab").Id, 0}, {Define("Ab").Id, 0}};
  // A draw of the ineligible event would add a fourth key to the map, which the check of the size
  // would catch.
  for (int encounter = 0; encounter < 300; ++encounter) ++drawn[Draw().QuestionMarkMetadataId];
  EXPECT_EQ(drawn.size(), 3u);
  // With 300 draws among three events the standard deviation is about 8, so a tolerance of 30
  // leaves chance hardly any room to fail the test.
  for (const auto& [id, times] : drawn) EXPECT_NEAR(times, 100, 30);
}

TEST_F(QuestionMarks, ARefusedAnswerChangesNothing) {
  QuestionMarkMetadata& event = Define("Ab");
  event.Cooldown.emplace().Games = 1;
  const QuestionMarkInputState& state = Draw();
  // Two options make 0 and 1 the valid indices, so -1 and 2 lie just outside. 999 is judged as an
  // advert, which this event doesn't have.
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
  // Each eligible letter is granted twice in a row and the 'B' is left out.
  EXPECT_EQ(Chosen, "aacc");

  // Drawn while the adverts rest and answered after the five minutes are over. It is still
  // refused, so the moment of the draw decides.
  const QuestionMarkInputState& tooSoon = Draw();
  Clock.Now += TimeSpan::FromMinutes(5);
  EXPECT_THROW(Answer(tooSoon, QuestionMarkEventService::RvWatchedIndex), platform::Exception);
  event.RvOptionType = QuestionMarkRvOptionType::RvClaimAll;
  Answer(Draw(), QuestionMarkEventService::RvWatchedIndex);
  // Claiming all adds "ac" once to the "aacc" from before.
  EXPECT_EQ(Chosen, "aaccac");
}

}  // namespace
}  // namespace engine
