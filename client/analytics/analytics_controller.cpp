/*
 * Gives each event to the providers in turn, and connects each provider to the user card once its
 * service is ready. The controller's constructor calls Init on the providers. When one reports
 * SetInitialized, the subscription made in Initialize runs OnInitialized. Publish makes the
 * controller known to the whole application, so that other code can wait for Ready and then get it
 * from Published.
 */
#include "client/analytics/analytics_controller.h"

#include <fmt/format.h>

#include "client/analytics/debug/debug_config.h"
#include "platform/async/answer.h"
#include "platform/core/log.h"
#include "platform/core/per_application.h"

namespace client {
namespace {

// The reference is weak, so it becomes absent when the controller dies. Ready isn't taken back
// then, so callers must check Published even after waiting.
struct PublishedHub {
  platform::Weak<AnalyticsController> Hub;
  platform::Answer<> Ready;
};

void DumpInDebugMode(const IAnalyticsEventV2& event) {
  const auto debug = DebugConfigController::unsafeInstance();
  if (!debug || !debug->IsDebugMode().Value()) return;
  std::string text = "Analytic event request " + event.Name() + ":\n\r";
  for (const auto& [name, value] : event.ToDictionary()) text += fmt::format("{0}: {1}\n", name, value.ToString());
  platform::Log::Info(text);
}

}  // namespace

void AnalyticsProvider::Initialize() {
  _isInitialized
      .Subscribe([this](bool isInitialized) {
        if (isInitialized) OnInitialized();
      })
      .AddTo(Disposables);
}

void AnalyticsProvider::OnInitialized() {
  const auto pass = [this](UserCardInfoType type, const std::string& value) {
    SafeSendAnalytics([&] { SetAnalyticProperties(type, value); });
  };
  const auto& card = UserCard.UserCardProperties();
  // Covers the entries that are already there and those added later. A new value for a known key
  // arrives only through the subscription to replacements below.
  card.ObserveAddIncludeCurrent([pass](const auto& entry) { pass(entry.Key, entry.Value); }).AddTo(Disposables);
  card.ObserveReplace().Subscribe([pass](const auto& entry) { pass(entry.Key, entry.NewValue); }).AddTo(Disposables);
}

AnalyticsController::AnalyticsController(std::vector<AnalyticsProvider*> providers) : _providers(std::move(providers)) {
  for (AnalyticsProvider* const provider : _providers) provider->Init();
}

void AnalyticsController::SendEvent(const IAnalyticsEventV2& toSend) {
  DumpInDebugMode(toSend);
  for (AnalyticsProvider* const provider : _providers) {
    // Each provider has its own guard, so an exception ends only its own turn. The task isn't
    // awaited, and its result is ignored.
    SafeSendAnalytics([&] { provider->SendEvent(toSend).Forget(); }, /*reportCrashlyticsOnError=*/false);
  }
}

void AnalyticsController::Publish() {
  auto& published = platform::PerApplication<PublishedHub>();
  // Must be set before Ready is given, because waiting code may run during that call and ask for
  // the controller.
  published.Hub = this;
  published.Ready.Give();
}

platform::Task<> AnalyticsController::Ready() { return platform::PerApplication<PublishedHub>().Ready.Wait(); }

platform::Ptr<AnalyticsController> AnalyticsController::Published() {
  return platform::PerApplication<PublishedHub>().Hub;
}

}  // namespace client
