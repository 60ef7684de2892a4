#include "engine/config/content_folder.h"
#include "tests/support/game_bench.h"

namespace engine {

TEST(OwnContent, ReadsWithoutAReport) {
  for (const ContentFileReport& report : ContentFolder::Read(QUILLMERE_SOURCE_DIR "/content").Reports) {
    ADD_FAILURE() << report.ToString();
  }
}

TEST(Engine, CanMakeEveryService) {
  GameBench bench;
  EXPECT_NO_THROW(bench.Services.Container().Verify());
}

}  // namespace engine
