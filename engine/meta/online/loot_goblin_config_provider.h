// Live operations can give a player a loot goblin of their own, by the address of a document with its settings. The
// save keeps the address; the document is fetched in the background, once in each start of the game. Until it is
// there, and if it never comes, content's settings apply.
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

  // An empty address takes the player back to content's settings.
  platform::Ref<BaseNonGameResponse> OverrideLootGoblinConfig(Player& player,
                                                              const OverrideLootGoblinConfigRequest& request);

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override;

 private:
  void StartConfigLoadingTask(const std::string& uri);
  platform::Task<> TryLoadConfig(std::string uri, platform::CancellationToken cancellationToken);
  platform::Task<platform::Ref<const LootGoblinConfig>> Download(std::string uri, platform::CancellationToken token);

  const GameMetadataController& _content;
  const HttpClientProvider& _httpClientProvider;
  IDebug& _debug;
  platform::MainLoop& _loop;
  IGameContainer& _container;
  std::map<std::string, platform::Ref<const LootGoblinConfig>> _cachedRemoteConfigs;  // absent where we gave up
  platform::CancellationSource _download;                                             // only the latest matters
};

}  // namespace engine
