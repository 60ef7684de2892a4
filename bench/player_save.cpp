// Writes and reads a full player save, as happens after every command. The figures of Boost.JSON alone show what the
// same text costs without any records.
#include <benchmark/benchmark.h>

#include <boost/json.hpp>

#include "engine/model/player/player.h"
#include "engine/module.h"
#include "platform/core/json.h"

namespace engine {

namespace {

// The same number gives the same id in every process. The product may wrap around, but the second
// half keeps ids of different numbers apart.
platform::Guid IdOf(std::uint64_t number) { return platform::Guid(number * 0x9E37'79B9'7F4A'7C15, number); }

// A player after a year: has seen a few hundred entities and owns a hundred relics.
platform::Ref<Player> VeteranPlayer() {
  auto player = platform::Make<Player>();
  StatisticsTracker& statistics = player->Progress.StatisticsTracker;
  // The values grow with the index, so the text holds both short and long numbers: the last
  // entity, 219, has a MaxSpinGain of 47961. The ranges of numbers in this function don't overlap,
  // so no id serves two lists.
  for (std::uint64_t i = 0; i < 220; ++i) {
    EntityStatisticsTracker& entity = statistics.EntitiesStatistics[IdOf(i)];
    entity.MaxSpinGain = static_cast<std::int64_t>(i * i);
    entity.LifeTimeGain = static_cast<std::int64_t>(i * i * 1000);
    entity.AppearedInPickerAmount = static_cast<std::int64_t>(i * 7);
  }
  for (std::uint64_t i = 300; i < 340; ++i) statistics.GroupsStatistics[IdOf(i)].LifeTimeGain = 1'000'000;
  for (std::uint64_t i = 400; i < 500; ++i) {
    player->RelicData.Relics.Set(IdOf(i), {.TypeId = IdOf(i), .ReplicasAmount = 12, .Level = 3});
  }
  // Achievements and, below, QuestsData start out empty and must be created before anything is
  // reached through them.
  player->Achievements.emplace();
  for (std::uint64_t i = 500; i < 560; ++i) player->Achievements->GetAchievementProgressData(IdOf(i)).CurrentLevel = 2;
  for (std::uint64_t i = 600; i < 700; ++i) player->Progress.ClaimedStageMilestones.Add(IdOf(i));
  player->QuestsData.emplace();
  for (int i = 0; i < 6; ++i) player->QuestsData->AddPlaceholderQuest();
  return player;
}

// Builds the text on the first call and hands out copies afterwards, so all four benchmarks work
// on the same bytes. Types are registered before the player is made and written.
std::string SaveText() {
  static const std::string text = [] {
    RegisterTypes();
    return platform::WriteJson(VeteranPlayer());
  }();
  return text;
}

// Starts from a player that was itself read from the text, so the final comparison covers reading
// as well as writing.
void PlayerSaveWritten(benchmark::State& state) {
  const std::string expected = SaveText();
  platform::Ref<Player> player;
  platform::ReadJson(expected, player);
  std::string text;
  for (auto _ : state) text = platform::WriteJson(player);
  if (text != expected) state.SkipWithError("The save has changed on the way");
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size() * state.iterations()));
}
BENCHMARK(PlayerSaveWritten);

// Writes the last player read back to text after the loop, which shows lost or altered values
// without adding to the time.
void PlayerSaveRead(benchmark::State& state) {
  const std::string text = SaveText();
  platform::Ref<Player> player;
  for (auto _ : state) {
    // Drops the previous player so that each round builds a whole new one instead of reading into
    // an existing one. Freeing the old one is part of the time.
    player = nullptr;
    platform::ReadJson(text, player);
  }
  if (platform::WriteJson(player) != text) state.SkipWithError("The save has changed on the way");
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size() * state.iterations()));
}
BENCHMARK(PlayerSaveRead);

// Parses the document once, outside the loop, so that only the serializing is timed.
void BoostSerializesPlayerSave(benchmark::State& state) {
  const std::string text = SaveText();
  const boost::json::value document = boost::json::parse(text);
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::serialize(document));
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size() * state.iterations()));
}
BENCHMARK(BoostSerializesPlayerSave);

void BoostParsesPlayerSave(benchmark::State& state) {
  const std::string text = SaveText();
  for (auto _ : state) {
    // Each round gets a fresh arena whose first block is as large as the text; it takes more
    // memory if that runs out. The parsed value lives in the arena and must go first, which it
    // does as a temporary of the next statement. The arena then frees everything at once.
    boost::json::monotonic_resource memory(text.size());
    benchmark::DoNotOptimize(boost::json::parse(text, &memory));
  }
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size() * state.iterations()));
}
BENCHMARK(BoostParsesPlayerSave);

}  // namespace

}  // namespace engine
