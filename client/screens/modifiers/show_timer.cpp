#include "client/screens/modifiers/show_timer.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/json_pref_fields.h"

namespace client {

void ShowGameModifiersContext::ResetTimer() const {
  StructPlayerPrefField<platform::DateTime>(OfPlayer("LastTimeGameModifiersShown"))
      .Set(_needs.Clock.GetDeviceUtcDateTime() + _needs.Resources.ClientFeatureConfig().TimeToShowGameModifiers);
}

}  // namespace client
