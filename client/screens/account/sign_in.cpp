#include "client/screens/account/sign_in.h"

#include "client/analytics/events/sessions.h"
#include "client/infra/identity/external_ids.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/ui/input/button.h"

namespace client {

platform::Task<ExternalIdLoginWindowResponse> ExternalIdLoginPopup::Converse() {
  using enum ExternalIdLoginWindowResponse;
  co_return co_await NextChoice() == 0 ? FacebookLogin : Skip;
}

platform::Task<> ExternalIdLoginManager::ShowFromMenu(bool fromObjectiveCenter) {
  constexpr std::chrono::seconds LoginTimeout{60};
  const auto choice = co_await ShowChoicePopup<ExternalIdLoginPopup>(_scenes, SceneConsts::ExternalIdLoginPopup);
  if (choice == ExternalIdLoginWindowResponse::FacebookLogin) {
    co_await platform::WhenAny(
        {_socialId.RequestFacebookLogin(), platform::Application::Loop().Delay(LoginTimeout, platform::Clock::Scaled)});
  }
  SafeSendAnalytics([&] {
    const auto source = fromObjectiveCenter ? LoginWindowSource::ObjectiveCenter : LoginWindowSource::SettingsMenu;
    SendAnalytics(_analytics,
                  ExternalIdLoginWindowDisplayAnalyticsEvent{source, choice, _socialId.IsLoggedInSuccessfully()});
  });
}

void SignInButton::Inject(ExternalIdLoginManager& login, const FacebookIdManager& socialId) {
  _login = login;
  _socialId = socialId;
}

void SignInButton::Initialize() {
  _socialId->Id().Subscribe([this](const auto& id) { GetNode().SetActive(!id); }).AddTo(_disposables);
  GetNode()
      .Get<platform::Button>()
      ->Clicked
      .Add([this] {
        if (!_signingIn.IsCompleted()) return;
        _signingIn = _login->ShowFromMenu(/*fromObjectiveCenter=*/false);
        _signingIn.Forget();
      })
      .AddTo(_disposables);
}

}  // namespace client
