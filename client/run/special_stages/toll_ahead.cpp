/*
 * Writes the coming stage's toll into a text and shows it only while the run is between two
 * stages. Start subscribes to the engine's answers, and each of them runs Sync, which settles the
 * visibility before it looks up a toll.
 */
#include "client/run/special_stages/toll_ahead.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/ui/text/text.h"
#include "engine/api/forecast.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

void TollAhead::Describe(Description<TollAhead>& type) { type.Members<&TollAhead::_toll>(); }

void TollAhead::Start() {
  // Updates itself after each answer, because that may change the toll.
  _needs->GameData.LastGameDto().Subscribe([this](const auto&) { Sync(); }).AddTo(UntilDestroyed());
}

void TollAhead::Sync() const {
  GetNode().SetActive(_needs->GameData.IsBetweenStages());
  if (!_needs->GameData.IsBetweenStages()) return;

  // The number of completed stages is also the index of the next one, counted from 0: after 3
  // stages, index 3 is looked up and shown as 4.
  const std::int32_t stage = _needs->GameData.StagesCompleted();
  const auto [coins, spins] = _needs->SpecialStages.GetToll(stage);
  const std::string ofAll =
      _needs->GameData.IsInTournament() ? Format(" / {0}", _needs->GameData.WorldStagesCount()) : "";
  _toll->SetParams(stage + 1, ofAll, coins, spins);
}

}  // namespace client
