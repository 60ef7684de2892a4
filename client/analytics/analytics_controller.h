// The last step of each analytics event: gives it at once to the adapters of all outside services.
#pragma once

#include <string>
#include <vector>

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/user_card.h"
#include "platform/async/task.h"
#include "platform/core/weak.h"

namespace client {

// An adapter for one service. It gets all events, even before its service has started. The user card comes only after
// that.
class AnalyticsProvider : public platform::IInitializable, public platform::IDisposable {
 public:
  // Starts the service, and calls SetInitialized when the service is ready.
  virtual void Init() = 0;
  // Returns true if the event was passed on to the service.
  virtual platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) = 0;

  void Initialize() override;
  void Dispose() override { Disposables.Dispose(); }

 protected:
  explicit AnalyticsProvider(const UserCardAnalyticContext& userCard) : UserCard(userCard) {}

  void SetInitialized() { _isInitialized.Set(true); }
  // Passes on the values of the user card, and later each change.
  virtual void OnInitialized();
  virtual void SetAnalyticProperties(UserCardInfoType type, const std::string& data) = 0;

  const UserCardAnalyticContext& UserCard;
  platform::DisposalList Disposables;

 private:
  platform::ReactiveProperty<bool> _isInitialized;
};

class AnalyticsController final : public platform::Mortal {
 public:
  // Starts the providers in their order. They must outlive the controller. If one throws, the exception reaches the
  // caller.
  explicit AnalyticsController(std::vector<AnalyticsProvider*> providers);

  // If one adapter fails, that is logged, and the others still get the event.
  void SendEvent(const IAnalyticsEventV2& toSend);

  // Makes this the application's controller. Events that have waited for one are sent during the call, in their order.
  void Publish();
  static platform::Task<> Ready();
  // Absent before Publish is called, and after the controller is destroyed.
  static platform::Ptr<AnalyticsController> Published();

 private:
  std::vector<AnalyticsProvider*> _providers;
};

}  // namespace client
