#include "client/infra/content/module.h"

#include "client/analytics/user_card.h"
#include "client/infra/content/content_downloads.h"
#include "client/infra/content/data_holder.h"
#include "client/infra/content/data_loader.h"
#include "client/infra/content/game_configuration.h"
#include "client/infra/content/resource_query.h"
#include "client/infra/content/server_config.h"
#include "platform/container/container.h"
#include "platform/core/description.h"
#include "platform/core/files.h"
#include "platform/scene/validation.h"
#include "platform/services/crash_reporting.h"

namespace client {

void RegisterContent() {
  platform::RegisterTypes<GameConfiguration>();
  platform::AddAssetCheck(
      [](platform::Problems& problems) { VarnholdDataHolder::Read(platform::SourcePath("content"))->Check(problems); });
}

void InstallContent(platform::Container& container) {
  container.Register<VarnholdResourceProvider>();
  container.RegisterAs<ContentDownloads, platform::IContentSystem>();
  container.Register<DataLoader>();
  container.Register<VarnholdResourceQuery>();
  container.Register<ServerConfig>();
}

}  // namespace client
