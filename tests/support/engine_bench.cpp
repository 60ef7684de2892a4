/*
 * Assembles the engine from a copy of the shared content and puts the bench's own log, clock and
 * random numbers in place of the engine's services.
 */
#include "tests/support/engine_bench.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/loading/content_folder.h"
#include "engine/module.h"
#include "platform/core/files.h"

namespace engine {

const GameMetadataInitData& OwnContent() {
  static const GameMetadataInitData content = ContentFolder::Read(platform::SourcePath("content")).Data;
  return content;
}

// The configuration is copied too, because Content still points to the one that all tests share.
// Configure changes this copy.
EngineBench::EngineBench() : _config(platform::Make<GameConfigMetadata>(*Content.GameConfig)) {
  RegisterEngine(Services, Loop);
  Services.Container().RegisterInstance<IDebug>(Debug);
  Services.Container().RegisterInstance<ITimeUtils>(Clock);
  Services.Container().RegisterInstance<IMonotonicClock>(Clock);
  Random.SetSeed(1);
  Services.Container().RegisterInstance<IRandomProvider>(Random);
  Content.GameConfig = _config;
  // Loading comes last, since it fetches a service, and services can be replaced only until their
  // first use.
  Load();
}

platform::Guid EngineBench::IdOf(std::string_view name) {
  for (const auto& [id, entity] : Get<GameMetadataController>().AllEntities()) {
    if (entity->Name == name) return id;
  }
  throw platform::Exception("Content has no " + std::string(name));
}

}  // namespace engine
