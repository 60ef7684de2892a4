// Lets simulated players play for weeks, and tells what that says about content.
#include <tbb/global_control.h>

#include <algorithm>

#include "app/arguments.h"
#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/module.h"

namespace {

constexpr std::string_view Usage = R"(usage: tools/measure_balance [options]
  --quick        a quarter of the runs: a few minutes on eight cores. For what is rare, the figures are rough
  --only PART    worlds, newcomers, next, endless, stakes, relics, worth, questions, symbols, variety, picks, answers,
                 bets, pledges, leads, builds, weeks or starts
  --world NAME   of the worlds only those that are called so, like "Knight's first"
  --content DIR  other content than the game's, to compare with
  --threads N    as many as there are cores unless given
Fails where an aim is missed that must never be. Runs with the same content come out the same.
)";

void Measure(const app::Arguments& arguments) {
  app::Laboratory::Settings settings;
  settings.Content = arguments.Text("--content").value_or(settings.Content);
  settings.Threads = std::max(arguments.Number("--threads").value_or(settings.Threads), 1);
  settings.Worlds = arguments.Text("--world").value_or("");
  if (arguments.Has("--quick")) settings.Quarters = 1;
  const std::optional<std::string> only = arguments.Text("--only");

  engine::RegisterTypes();
  // Engines that try seeds out for their spins do so on their own thread.
  const tbb::global_control oneThreadEach(tbb::global_control::max_allowed_parallelism, 1);
  app::Laboratory lab(settings);
  app::Report report;
  const std::pair<std::string_view, void (*)(app::Laboratory&, app::Report&)> parts[] = {
      {"worlds", app::MeasureWorlds},   {"newcomers", app::MeasureNewcomers}, {"next", app::MeasureNextWorlds},
      {"endless", app::MeasureEndless}, {"stakes", app::MeasureStakes},       {"relics", app::MeasureRelics},
      {"worth", app::MeasureWorth},     {"questions", app::MeasureQuestions}, {"symbols", app::MeasureSymbols},
      {"variety", app::MeasureVariety}, {"picks", app::MeasurePicks},         {"answers", app::MeasureAnswers},
      {"bets", app::MeasureBets},       {"pledges", app::MeasurePledges},     {"leads", app::MeasureLeads},
      {"builds", app::MeasureBuilds},   {"weeks", app::MeasureWeeks},         {"starts", app::MeasureStarts}};
  bool isKnown = false;
  for (const auto& [name, measure] : parts) {
    if (only && *only != name) continue;
    isKnown = true;
    measure(lab, report);
  }
  if (!isKnown) throw app::WrongUsage();
  if (report.IsBroken()) throw platform::Exception("An aim is missed that must never be");
}

}  // namespace

int main(int count, char** words) {
  return app::Run(Usage, std::span(words, static_cast<std::size_t>(count)).subspan(1), {"--quick"},
                  {"--only", "--world", "--content", "--threads"}, Measure);
}
