// Live operations can give a player different settings for the loot goblin, by the address of a document. The address
// is stored in the save. The document is downloaded in the background, once after each start of the game or when a save
// with a new address is adopted. Until it has arrived, and if the download fails, content's settings apply.
#pragma once

#include <map>
#include <string>

#include "engine/contracts/loot_goblin.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "platform/async/cancellation.h"

namespace platform {
class MainLoop;
}

namespace engine {

class GameMetadataController;
struct BaseNonGameResponse;
struct HttpClientProvider;
struct OverrideLootGoblinConfigRequest;

class LootGoblinConfigProvider final : public ILootGoblinConfigProvider, public Receives<PlayerLoggedInSignal> {
 public:
  LootGoblinConfigProvider(const GameMetadataController& content, const HttpClientProvider& httpClientProvider,
                           IDebug& debug, platform::MainLoop& loop, IGameContainer& container)
      : _content(content), _httpClientProvider(httpClientProvider), _debug(debug), _loop(loop), _container(container) {}
  ~LootGoblinConfigProvider() override { _download.Cancel(); }

  const LootGoblinConfig& GetConfig(const Player& player) const override;

  // With an empty address, content's settings apply again.
  platform::Ref<BaseNonGameResponse> OverrideLootGoblinConfig(Player& player,
                                                              const OverrideLootGoblinConfigRequest& request);

  void BeginWith(const Player& player);
  void OnSignalReceived(const PlayerLoggedInSignal& signal) override { BeginWith(*signal.Context.Player()); }

 private:
  void StartConfigLoadingTask(const std::string& uri);
  platform::Task<> TryLoadConfig(std::string uri, platform::CancellationToken cancellationToken);
  platform::Task<platform::Ref<const LootGoblinConfig>> Download(std::string uri, platform::CancellationToken token);

  const GameMetadataController& _content;
  const HttpClientProvider& _httpClientProvider;
  IDebug& _debug;
  platform::MainLoop& _loop;
  IGameContainer& _container;
  // Absent for addresses whose download has failed for good.
  std::map<std::string, platform::Ref<const LootGoblinConfig>> _cachedRemoteConfigs;
  // Only the latest download continues.
  platform::CancellationSource _download;
};

}  // namespace engine
