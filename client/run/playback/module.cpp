/*
 * Adds the board's playback to a run's scope. Each Append contributes one more handler under the
 * shared interface ISpinEventHandler, the type in which SpinEventsController takes its handlers.
 * An event class whose handler isn't appended is reported and skipped when it is played.
 */
#include "client/utils/module.h"

#include "client/run/playback/component_activated.h"
#include "client/run/playback/gain_events.h"
#include "client/run/playback/run_events.h"
#include "client/run/playback/symbol_events.h"
#include "platform/container/scope.h"

namespace client {

extern const Module RunPlaybackModule = {
    .InstallRun{[](platform::Scope& run) {
      run.Append<ISpinEventHandler, ComponentActivatedEventHandler>();

      // Registered under its own type and not appended, so it isn't among the handlers.
      run.Register<SymbolPlayback>();
      run.Append<ISpinEventHandler, EntityCreatedEventHandler>();
      run.Append<ISpinEventHandler, EntityDestroyedEventHandler>();
      run.Append<ISpinEventHandler, EntityTransformedEventHandler>();
      run.Append<ISpinEventHandler, CounterChangedEventHandler>();
      run.Append<ISpinEventHandler, SymbolBoostedEventHandler>();

      run.Append<ISpinEventHandler, CellAddEventHandler>();
      run.Append<ISpinEventHandler, CellMultipliedEventHandler>();
      run.Append<ISpinEventHandler, LuckIncreasedByEntityEventHandler>();
      run.Append<ISpinEventHandler, MidRunShopCurrencyEventHandler>();

      run.Append<ISpinEventHandler, BoardSizeChangedEventHandler>();
      run.Append<ISpinEventHandler, CompletedRequiredStagesEventHandler>();
    }},
};

}  // namespace client
