// Lets simulated players play, and prints what the results say about the content's balance.
#include <tbb/global_control.h>

#include "app/arguments.h"
#include "app/balance/tolls.h"
#include "app/balance/worlds.h"
#include "engine/module.h"

namespace {

constexpr std::string_view Usage = R"(usage: tools/measure_balance [options]
  --quick        a quarter of the runs: some two minutes on eight cores
  --tune         before measuring, finds tolls that meet the aims, and writes them into the worlds' files: half a minute
                 more for each world
  --world NAME   only this one, like the_mere
  --content DIR  other content than the game's, to compare with
  --threads N    as many as there are cores unless given
Prints how many runs are won, beside what we aim at. Fails where an aim is missed. Runs with the same content come out
the same.

The players have all relics, at their first level. "random" takes anything, "greedy" the rarest card and then what pays
best at first sight, and "ahead" tries each card out eight spins forward. All decline what strangers offer, and
answer at random where they cannot.
The aims stand in app/balance/aims.h.

Whatever changes what players earn, such as symbols, relics, picks or strangers, asks for other tolls: run --tune last.
It plays ten rounds of greedy runs, and after each raises the tolls of stages in which too few are lost, and lowers the
others. A toll that stays just above the one before tells that the stage's villains are too strong.
)";

void Measure(const app::Arguments& arguments) {
  app::Laboratory::Settings settings;
  settings.Content = arguments.Text("--content").value_or(settings.Content);
  settings.Threads = std::max(arguments.Number("--threads").value_or(settings.Threads), 1);
  settings.World = arguments.Text("--world").value_or("");

  engine::RegisterTypes();
  // An engine's search for a spin's seed stays on the engine's own thread, because every core has an engine already.
  const tbb::global_control oneThreadEach(tbb::global_control::max_allowed_parallelism, 1);
  const app::Laboratory lab(settings);
  if (arguments.Has("--tune")) TuneTolls(lab);
  if (!MeasureWorlds(lab, arguments.Has("--quick"))) throw app::HasFailed();
}

}  // namespace

int main(int count, char** words) {
  return app::Run(Usage, std::span(words, static_cast<std::size_t>(count)).subspan(1), {"--quick", "--tune"},
                  {"--world", "--content", "--threads"}, Measure);
}
