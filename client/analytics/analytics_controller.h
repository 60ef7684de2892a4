// The last stage of every event: a hub that hands it at once to one adapter for each outside service.
#pragma once

#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/user_card.h"
#include "platform/async/task.h"
#include "platform/core/weak.h"

namespace client {

// An adapter. It gets events whether or not its service has started, and the user card from then on.
class AnalyticsProvider : public platform::IInitializable, public platform::IDisposable {
 public:
  // Starts the service, and calls SetInitialized when that is ready.
  virtual void Init() = 0;
  // True when the event was handed on.
  virtual platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) = 0;

  void Initialize() override;
  void Dispose() override { Disposables.Dispose(); }

 protected:
  explicit AnalyticsProvider(const UserCardAnalyticContext& userCard) : UserCard(userCard) {}

  void SetInitialized() { _isInitialized.Set(true); }
  // Passes on what the user card holds, and then each change.
  virtual void OnInitialized();
  virtual void SetAnalyticProperties(UserCardInfoType type, const std::string& data) = 0;

  const UserCardAnalyticContext& UserCard;
  platform::DisposalList Disposables;

 private:
  platform::ReactiveProperty<bool> _isInitialized;
};

class AnalyticsController final : public platform::Mortal {
 public:
  // Starts them in order; they must outlive it. What one of them throws reaches the caller.
  explicit AnalyticsController(std::vector<AnalyticsProvider*> providers);

  // An adapter's failure is logged, and the others still get the event.
  void SendEvent(const IAnalyticsEventV2& toSend);

  // Makes it the application's hub. Events that have waited for one leave inside the call, in order.
  void Publish();
  static platform::Task<> Ready();
  // Absent before one is published, and once its owner has let go of it.
  static platform::Ptr<AnalyticsController> Published();

 private:
  std::vector<AnalyticsProvider*> _providers;
};

}  // namespace client
