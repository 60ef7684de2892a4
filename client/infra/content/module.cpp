#include "client/infra/content/module.h"

#include "client/analytics/user_card.h"
#include "client/infra/content/data_loader.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/content/server_config.h"
#include "platform/container/container.h"
#include "platform/services/crash_reporting.h"

namespace client {

void InstallContent(platform::Container& container) {
  container.Register<VarnholdResourceProvider>();
  container.Register<DataLoader>();
  container.Register<ServerConfig>();
}

}  // namespace client
