// A whole engine with the game's own content and with clocks that a test sets. GameBench calls the engine's services
// directly, and ApiBench sends it requests.
#pragma once

#include <string_view>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "platform/async/main_loop.h"
#include "tests/support/test_clock.h"

namespace engine {

// The game's own content. It is read once for all tests, so no test may change it.
const GameMetadataInitData& OwnContent();

class EngineBench {
 public:
  RecordedDebug Debug;
  TestClock Clock{platform::DateTime::Utc(2024, 2, 28, 12, 0)};
  RandomProvider Random;  // seeded
  platform::MainLoop Loop;
  // A test may add records or replace them, and then calls Load().
  GameMetadataInitData Content = OwnContent();
  // A test may replace a service until the service is used for the first time.
  DefaultGameContainer Services;

  void Load() { Get<GameMetadataController>().LoadData(Content); }

  // Replaces one section of the configuration by a copy, which the test may change.
  template <class Section>
  Section& Configure(platform::Ref<const Section> GameConfigMetadata::* section) {
    const auto copy = platform::Make<Section>(*((*_config).*section));
    (*_config).*section = copy;
    return *copy;
  }

  template <class Service>
  Service& Get() {
    return Services.GetInstance<Service>();
  }

  // The id of the symbol or relic with that name.
  platform::Guid IdOf(std::string_view name);

 protected:
  EngineBench();

  template <class T, class List>
  static std::vector<platform::Ptr<const T>> AllOf(const List& list) {
    std::vector<platform::Ptr<const T>> found;
    for (const auto& element : list) {
      if (const auto match = platform::As<const T>(element)) found.push_back(match);
    }
    return found;
  }

 private:
  platform::Ref<GameConfigMetadata> _config;
};

}  // namespace engine
