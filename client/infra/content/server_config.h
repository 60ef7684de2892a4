// The server that the game uses. Testers can choose another, which stays chosen when the game restarts.
#pragma once

#include "client/utils/data/player_pref_field.h"
#include "engine/meta/online/settings.h"

namespace client {

class ServerConfig {
 public:
  engine::BackEndUrlType UrlType() {
    return OverrideServerConfigToDevUrl() ? engine::BackEndUrlType::DevUrl : _urlType;
  }
  void SetUrlType(engine::BackEndUrlType urlType) { _urlType = urlType; }

  bool OverrideServerConfigToDevUrl() { return _consoleDevSetServerConfigToDevUrl.Value(); }
  void SetOverrideServerConfigToDevUrl(bool isOverridden) { _consoleDevSetServerConfigToDevUrl.Set(isOverridden); }

 private:
  engine::BackEndUrlType _urlType = engine::BackEndUrlType::PrdUrl;
  BooleanPlayerPrefField _consoleDevSetServerConfigToDevUrl{OfDevice("ConsoleDevSetServerConfigToDevUrl")};
};

}  // namespace client
