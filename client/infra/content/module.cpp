/*
 * Registers the content's types, its asset check and its services. The check runs on the source
 * files, while the services go into the global scope, where the loader fills the provider that the
 * query reads.
 */
#include "client/utils/module.h"

#include "client/analytics/user_card.h"
#include "client/infra/content/content_downloads.h"
#include "client/infra/content/data_holder.h"
#include "client/infra/content/data_loader.h"
#include "client/infra/content/resource_query.h"
#include "client/infra/content/server_config.h"
#include "client/infra/spare/game_configuration.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"
#include "platform/core/files.h"
#include "platform/scene/validation.h"
#include "platform/services/crash_reporting.h"

namespace client {

extern const Module InfraContentModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<GameConfiguration>();
      platform::AddAssetCheck([](platform::Problems& problems) {
        // Reads the content when the check runs, not at registration.
        VarnholdDataHolder::Read(platform::SourcePath("content"))->Check(problems);
      });
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<VarnholdResourceProvider>();
      // Registered under the interface because DataLoader asks for platform::IContentSystem.
      global.RegisterAs<ContentDownloads, platform::IContentSystem>();
      global.Register<DataLoader>();
      global.Register<VarnholdResourceQuery>();
      global.Register<ServerConfig>();
    }},
};

}  // namespace client
