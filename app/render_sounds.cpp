// Plays the recipes of assets/sounds that have changed since they were last played, and writes the files that the game
// plays.
#include <fmt/core.h>

#include <filesystem>
#include <optional>

#include "app/arguments.h"
#include "platform/async/application.h"
#include "platform/core/files.h"
#include "platform/scene/assets.h"
#include "studio/loudness.h"
#include "studio/performance.h"
#include "studio/sound_font.h"

namespace {

void Render(const app::Arguments&) {
  platform::Application application;
  // Stays empty until a recipe has to be played, so a run in which nothing has changed doesn't
  // load the font.
  std::optional<studio::SoundFont> soundFont;
  for (const std::string& path : platform::TheAssets().List("sounds")) {
    const std::string recipe = platform::TheAssets().Text(path);
    // The sound lies beside its recipe under the same name: sounds/bell.json would become
    // assets/sounds/bell.opus.
    const std::string file =
        platform::SourcePath(std::filesystem::path("assets/" + path).replace_extension(".opus").string());
    // The sound carries the digest of the recipe it was made from, and is kept while that matches.
    // The file's existence is tested first, so that a missing one isn't opened. Deleting a sound
    // makes it play again.
    if (std::filesystem::exists(file) && platform::Recording(file).Tag("RECIPE") == studio::DigestOf(recipe)) continue;

    studio::SoundRecipe read;
    platform::ReadAssetFile(path, read);
    if (!soundFont) soundFont.emplace();
    const studio::Performance performance = studio::Perform(studio::Score(read), *soundFont);
    // The recipe's text goes along with the samples, because the next run compares its digest with
    // the file's RECIPE tag.
    studio::Save(performance, recipe, file);
    const studio::Loudness heard = studio::Measure(performance.Samples);
    // The cast keeps fractions of a second: at a rate of 48000, 72000 samples make 1.5 s, where
    // whole numbers would give 1.
    std::cout << fmt::format("{:32} {:6.1f} s {:6.1f} LUFS, loudest {:6.1f}, peak {:5.1f}\n", path,
                             static_cast<float>(performance.Samples.size()) / platform::Recording::SampleRate,
                             heard.Whole, heard.Loudest, heard.Peak);
  }
}

}  // namespace

int main(int argc, char** argv) {
  return app::Run("usage: tools/render_sounds\n", {argv + 1, argv + argc}, {}, {}, Render);
}
