// Tells, as a run is entered, what has opened since the player was last told: one thing for each entrance, so that a
// run is never interrupted for it. What the page that closed the last run has named isn't told again.
#pragma once

#include <vector>

#include "client/contracts/run/greetings.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/utils/data/json_pref_fields.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class ClientTimeProvider;
class GameDataController;
class IMetaEngineBridge;
class PlayerDataController;
class ScenesController;

class NewFeaturesGreeter final : public IGreeter, public platform::IInitializable, public platform::IDisposable {
 public:
  NewFeaturesGreeter(ScenesController& scenes, const UnlockProgressionRepository& unlocks, IMetaEngineBridge& bridge,
                     const GameDataController& run, const PlayerDataController& player, const ClientTimeProvider& clock)
      : _scenes(scenes), _unlocks(unlocks), _bridge(bridge), _run(run), _player(player), _clock(clock) {}

  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }

  // News from a place that the player has never heard of would puzzle.
  static bool HasToldOf(UnlockFeaturesType feature);

  Greeting Kind() const override { return Greeting::NewFeature; }
  platform::Task<bool> TryShow(PopupMoment moment) override;
  // Those that call for the player: what sells doesn't, the gift and the streak come by themselves, and the relics with
  // a level.
  std::vector<UnlockFeaturesType> Untold();
  void SetTold(UnlockFeaturesType feature);
  // What a day's patience will open.
  std::vector<UnlockFeaturesType> OpeningTomorrow() const;

 private:
  using Features = std::vector<UnlockFeaturesType>;

  static constexpr platform::StoredKey Told = OfPlayer("FeaturesTold");

  Features Open() const;

  ScenesController& _scenes;
  const UnlockProgressionRepository& _unlocks;
  IMetaEngineBridge& _bridge;
  const GameDataController& _run;
  const PlayerDataController& _player;
  const ClientTimeProvider& _clock;
  platform::DisposalList _subscriptions;
  StructPlayerPrefField<Features> _told{Told, [this] { return Open(); }};
};

}  // namespace client
