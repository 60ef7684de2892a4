// The common base of the services that turn signals into progress of quests and achievements.
#pragma once

#include <typeinfo>

#include "engine/foundations/signals.h"
#include "engine/meta/quests/progress_updates.h"

namespace engine {

// One quest or achievement while one signal is handled.
template <class TData>
struct ProgressTrackerContext {
  const IGameContext& Context;
  platform::Guid Id;
  const TData& Data;
  IProgressTrackerUpdateService& UpdateService;

  void Set(std::int64_t progress) const { UpdateService.TrySetProgress(Context, Id, progress); }
  void Increment(std::int64_t amount = 1) const { UpdateService.TryIncrementProgress(Context, Id, amount); }
  void SetIfHigher(std::int64_t progress) const { UpdateService.TrySetProgressIfHigher(Context, Id, progress); }
};

// Must be called from a catch block.
void LogTrackerFailure(IDebug& debug, const std::type_info& signal,
                       const IProgressTrackerUpdateService::Tracker& tracker);

template <class TData>
class BaseProgressTrackerService {
 public:
  BaseProgressTrackerService(const ProgressTrackerUpdateServiceProvider& updateServices, IDebug& debug)
      : _debug(debug), _updateServices(updateServices) {}

 protected:
  using Tracker = ProgressTrackerContext<TData>;

  // Visits the achievements first, and then the quests. If one fails, that is logged and the others still count.
  template <class Signal, std::invocable<const Tracker&> Handle>
  void ForEachTracker(const Signal& signal, Handle handle) {
    for (IProgressTrackerUpdateService* const service : _updateServices.GetAllProgressTrackerUpdateServices()) {
      for (const auto& tracker : service->GetRelevantProgressTrackers<TData>(signal.Context)) {
        try {
          handle(Tracker{signal.Context, tracker.Id, static_cast<const TData&>(tracker.Data), *service});
        } catch (...) {
          LogTrackerFailure(_debug, typeid(Signal), tracker);
        }
      }
    }
  }

  IDebug& _debug;

 private:
  const ProgressTrackerUpdateServiceProvider& _updateServices;
};

// The base of services that receive one kind of signal.
template <class TData, class TSignal>
class BaseProgressTrackerSignalService : public BaseProgressTrackerService<TData>, public Receives<TSignal> {
 public:
  using BaseProgressTrackerService<TData>::BaseProgressTrackerService;

  void OnSignalReceived(const TSignal& signal) final {
    this->ForEachTracker(signal, [&](const auto& tracker) { TryHandleProgressionSignal(tracker, signal); });
  }

 private:
  virtual void TryHandleProgressionSignal(const ProgressTrackerContext<TData>& tracker, const TSignal& signal) = 0;
};

}  // namespace engine
