#include "engine/config/content_folder.h"
#include "tests/support/game_bench.h"

namespace engine {

TEST(OwnContent, IsValid) {
  GameBench bench;
  ContentFolder content = ContentFolder::Read(QUILLMERE_SOURCE_DIR "/content");
  content.LoadInto(bench.Services);
  for (const ContentFileReport& report : content.Reports) ADD_FAILURE() << report.ToString();
}

TEST(Engine, CanMakeEveryService) {
  GameBench bench;
  EXPECT_NO_THROW(bench.Services.Container().Verify());
}

}  // namespace engine
