#include "client/state/liveops/player_state.h"

#include "client/utils/data/build_info_asset.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"

namespace client {

void KinoaVarnholdPlayerStateContext::OnNewPlayer(const engine::PlayerDTO& player) {
  using enum engine::MetaGameResourceType;
  try {
    _state = {.Level = player.Progress.PlayerXpData.LevelIndex,
              .Balance = {{"SoftCurrency", player.Resources.Resources.At(SoftCurrency)},
                          {"HardCurrency", player.Resources.Resources.At(HardCurrency)}},
              .BundleNumber = BuildInfoAsset::Instance()->BundleVersion};
  } catch (const std::exception&) {
    CrashlyticsBridge::LogException("KinoaVarnholdPlayerStateContext failed to update with playerData");
  }
}

}  // namespace client
