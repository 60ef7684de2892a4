// Plays long random runs with all of the content, through the API. Nothing may be logged as an error, nothing may hang,
// and saving and loading must not change a run.
#include <fmt/format.h>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/logic/trials/spin_container.h"
#include "engine/meta/notification_service.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/json.h"
#include "simulation/single_run.h"
#include "tests/support/random_player.h"

namespace engine {

namespace {

using platform::Ref;

constexpr std::int32_t Runs = 24;
constexpr std::int32_t StagesOfARun = 11;  // one beyond the world's last

class VeteransRun : ApiBench {
 public:
  explicit VeteransRun(std::int32_t seed) : _seed(seed), _dice(static_cast<std::uint32_t>(seed)) {
    Random.SetSeed(seed);
    LogIn();
    BecomeAVeteran();
    // Nine runs visit all worlds.
    const HeroType hero = platform::NamedValues<HeroType>()[seed % 3].Value;
    Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero).LastUnlockedWorldIndex = seed / 3 % 3;
    (*this)(Api.SetActiveGameToHeroGame({hero}));
    DealItems();
  }

  // Returns the state of the run after each request.
  std::vector<std::string> Play(bool isReadBack) {
    std::vector<std::string> trail;
    RandomPlayer(*this, _dice()).PlayStages(StagesOfARun, [&] {
      if (isReadBack) SaveAndReadBack();
      trail.push_back(Standing());
      Clock.Now = Clock.Now + platform::TimeSpan::FromMinutes(1);
    });
    trail.push_back(platform::WriteJson(Game().Inventory));
    return trail;
  }

  // Dynamic difficulty simulates spins in engines that have simulated many others before. Checks that such an engine
  // gives the same results as a new one. Returns the number of spins.
  std::int32_t TrySpinsOut() {
    const LightWeightSpinContainer::SharedServices shared{
        Get<IDebug>(), Get<ITimeUtils>(), Get<GameMetadataController>(), Get<EntityUnlockedController>()};
    LightWeightSpinContainer used(shared);
    const auto outcomeIn = [&](LightWeightSpinContainer& container) {
      const std::int64_t gain = container.ExecuteSpin(Random.GetSeed(), Player(), Game());
      return fmt::format("{} coins, seed {}", gain, container.GetInstance<IRandomProvider>().GetSeed());
    };
    std::int32_t spins = 0;
    RandomPlayer(*this, _dice()).PlayStages(StagesOfARun, [&] {
      if (!Awaited<PreSpinInputState>()) return;
      LightWeightSpinContainer fresh(shared);
      EXPECT_EQ(outcomeIn(used), outcomeIn(fresh)) << "after " << spins << " spins";
      ++spins;
    });
    return spins;
  }

 private:
  std::size_t Draw(std::size_t count) { return _dice() % count; }

  // Called after the login, because a login would report progress that the player hasn't earned.
  void BecomeAVeteran() {
    engine::Player& player = Player();
    player.Progress.StatisticsTracker.GamesPlayed = 100;
    player.Progress.XpData.Level = 30;
    DoEveryDeed(player, Get<GameMetadataController>());
    player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, 300);
    for (const auto& [id, relic] : Get<GameMetadataController>().Relics()) {
      player.RelicData.Relics.Set(id, {.TypeId = id, .Level = static_cast<std::int32_t>(Draw(5))});
    }
    player.CreationTime = 0;  // loot goblins don't come to new players
    Get<EntityUnlockedController>().BeginWith(player);
  }

  // Gives each run an eighth of all items. So eight runs play all of them, whatever the pickers offer, and the next
  // eight play them in other combinations.
  void DealItems() {
    const GameContext context = Context();
    std::vector<platform::Guid> boosters;
    for (const auto& booster : Content.EntityBoosters) boosters.push_back(booster->Id);
    std::vector<const IEntityMetadata*> items;
    for (const auto& [id, item] : Get<GameMetadataController>().AllEntities()) items.push_back(item.Get());
    std::mt19937 order(static_cast<std::uint32_t>(_seed / 8));
    for (std::size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[order() % i]);

    // Some items make symbols grow. If a quest counts that, it sends a notification.
    auto& notifications = Get<NotificationService>();
    notifications.StartNotificationScope(nullptr);
    bool hasHeroRelic = false;
    auto& factory = Get<EntityFactory>();
    for (auto i = static_cast<std::size_t>(_seed % 8); i < items.size(); i += 8) {
      if (const auto symbol = platform::As<const SymbolEntityMetadata>(*items[i])) {
        // A loot goblin can't be created without its loot.
        if (symbol->Components->Has<LootGoblinComponent>(true)) continue;
        const bool isBoosted = symbol->IsBoostable && Draw(3) == 0;
        factory.Create(
            context, SymbolMetadataReferences(symbol->Id,
                                              isBoosted ? std::optional(boosters[Draw(boosters.size())]) : std::nullopt,
                                              symbol->IsUpgradable() && Draw(2) == 0));
      } else {
        // A run gets only one relic of its hero here, because the hero's own picker needs the others.
        const auto relic = platform::As<const RelicEntityMetadata>(*items[i]);
        if (relic->HeroType == context.Game()->InGameHeroType && std::exchange(hasHeroRelic, true)) continue;
        factory.Create(context, RelicMetadataReferences(items[i]->Id));
      }
    }
    notifications.CloseScopeWithoutSaving();
  }

  template <class T>
  static Ref<T> ReadBack(const Ref<T>& record) {
    Ref<T> read;
    EXPECT_THAT(platform::ReadJson(platform::WriteJson(record), read), testing::IsEmpty());
    return read;
  }

  void SaveAndReadBack() {
    auto& store = Get<IGameDataAccess>();
    store.SetGameState(ReadBack(store.GetCurrentlyActiveGame()));
    store.SetPlayerState(ReadBack(store.GetPlayerState()));
  }

  // Describes the state of the run. Each draw changes the seed, so it shows at once when two runs differ.
  std::string Standing() {
    const engine::Game& game = Game();
    return fmt::format("seed {}, stage {}, {} coins, {} marks, {} gems, {}", Random.GetSeed(),
                       game.GameSessionData.StagesCompleted, game.StageData.Balance,
                       game.Inventory.InGameCurrencyAmount,
                       Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency),
                       game.InputQueue.CurrentState()->ToString());
  }

  std::int32_t _seed;
  std::mt19937 _dice;
};

class LongRun : public testing::TestWithParam<std::int32_t> {};

TEST_P(LongRun, LogsNothingWrongAndEndsTheSameWhenItIsReadBackAfterEveryRequest) {
  const std::vector<std::string> straight = VeteransRun(GetParam()).Play(/*isReadBack=*/false);
  // Only eight runs are compared with saved and loaded ones, because this takes long, and eight runs contain every
  // item.
  if (HasFailure() || GetParam() >= 8) return;
  const std::vector<std::string> readBack = VeteransRun(GetParam()).Play(/*isReadBack=*/true);
  for (std::size_t i = 0; i < straight.size(); ++i) ASSERT_EQ(readBack.at(i), straight[i]) << "after request " << i;
}

TEST(CandidateSpins, ComeToTheSameWhateverWasTriedOutBefore) {
  std::int32_t spins = 0;
  for (std::int32_t seed = 0; seed < 8; ++seed) spins += VeteransRun(seed).TrySpinsOut();
  EXPECT_GT(spins, 160);
}

INSTANTIATE_TEST_SUITE_P(Seed, LongRun, testing::Range(0, Runs));

}  // namespace

}  // namespace engine
