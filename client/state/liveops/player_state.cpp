/*
 * Holds the player's state for the live-operations service. The state doesn't exist until the
 * first OnNewPlayer, and the setters drop their values before that, so callers that need them kept
 * should await WhenThereIsAState first.
 */
#include "client/state/liveops/player_state.h"

#include "client/utils/data/build_info_asset.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "platform/async/application.h"

namespace client {

platform::Task<> KinoaVarnholdPlayerStateContext::WhenThereIsAState() const {
  co_await platform::Application::Loop().WaitUntil([this] { return _state.has_value(); });
}

void KinoaVarnholdPlayerStateContext::SetIdentifiers(KinoaVarnholdPlayerState::PlayerIdentifiers identifiers) {
  if (_state) _state->Identifiers = std::move(identifiers);
}

void KinoaVarnholdPlayerStateContext::SetCurrentShopSpecialOfferName(std::string name) {
  if (!_state) return;
  constexpr const char* Key = "CurrentShopSpecialOfferName";
  // Removes the earlier entry, so the list never has two fields with this key.
  std::erase_if(_state->CustomFields, [](const auto& field) { return field.first == Key; });
  _state->CustomFields.emplace_back(Key, std::move(name));
}

void KinoaVarnholdPlayerStateContext::OnNewPlayer(const engine::PlayerDTO& player) {
  using enum engine::MetaGameResourceType;
  try {
    if (!_state) {
      // Set only when the state is created. Later players update the level and the balance but
      // leave the custom fields, including the shop offer's name, as they are.
      _state.emplace().CustomFields = {{"NextEvolveIndex", std::int64_t{0}},
                                       {"BundleNumber", std::int64_t{BuildInfoAsset::Instance()->BundleVersion}}};
    }
    _state->Level = player.Progress.PlayerXpData.LevelIndex;
    _state->Balance = {{"SoftCurrency", player.Resources.Resources.At(SoftCurrency)},
                       {"HardCurrency", player.Resources.Resources.At(HardCurrency)}};
  } catch (const std::exception&) {
    // The exception ends here, so a player that can't be read, for example without one of the
    // currencies, doesn't disturb the caller.
    CrashlyticsBridge::LogException("KinoaVarnholdPlayerStateContext failed to update with playerData");
  }
}

}  // namespace client
