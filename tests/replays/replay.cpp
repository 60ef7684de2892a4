/*
 * Plays one run from a prepared player and a given seed, and gathers its answers and results in a
 * Replay. The loop takes a question, lets the chooser pick an answer and gives it, until endless
 * mode begins, no answers are left or the chooser returns none. The results are read once the loop
 * has ended.
 */
#include "tests/replays/replay.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

namespace {

platform::Ref<Player> SeasonedPlayer(const GameMetadataController& content) {
  const auto player = platform::Make<Player>();
  player->CurrentPlayerVersion = Player::LatestPlayerVersion;
  player->Progress.StatisticsTracker.GamesPlayed =
      static_cast<std::uint32_t>(content.GameConfig().TutorialConfig->TutorialGames.size());
  for (const auto& [id, relic] : content.Relics()) player->RelicData.Relics.Set(id, {.TypeId = id});
  return player;
}

}  // namespace

Replay PlayRun(IGameContainer& services, HeroType hero, std::int32_t seed, const Chooser& choose) {
  const auto& content = services.GetInstance<GameMetadataController>();
  // The player must be stored before the RunClient is built, because its constructor logs that
  // player in.
  services.GetInstance<IGameDataAccess>().SetPlayerState(SeasonedPlayer(content));
  RunClient run(services, hero, seed);
  Questions questions(run, content);
  Replay replay;
  replay.Hero = hero;
  replay.Seed = seed;

  while (!run.Game().WorldData.IsEndlessMode) {
    const Question question = questions.Next();
    // The chooser isn't called without answers, so it may rely on having at least one.
    const platform::Ptr<const Answer> answer = question.Answers.empty() ? nullptr : choose(question);
    if (!answer) break;
    // The text is copied before the answer is given, because giving it ends the validity of the
    // question's answers.
    replay.Answers.push_back(answer->Text);
    answer->Give();
  }

  replay.Balances = questions.Balances();
  replay.StagesCompleted = run.Game().GameSessionData.StagesCompleted;
  replay.DidWin = run.Game().WorldData.IsEndlessMode;
  replay.FinalSeed = services.GetInstance<IRandomProvider>().GetSeed();
  return replay;
}

void Replay::Describe(platform::Description<Replay>& type) {
  type.Named("Replay", "Quillmere")
      .Member<&Replay::Hero>("Hero")
      .Member<&Replay::Seed>("Seed")
      .Member<&Replay::Answers>("Answers")
      .Member<&Replay::Balances>("Balances")
      .Member<&Replay::StagesCompleted>("StagesCompleted")
      .Member<&Replay::DidWin>("DidWin")
      .Member<&Replay::FinalSeed>("FinalSeed");
}

}  // namespace engine
