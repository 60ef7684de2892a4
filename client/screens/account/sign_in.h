// Invites the player to tie their save to an account of the social network.
#pragma once

#include "client/contracts/screen_answers.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/scene/auto_initializable.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class FacebookIdManager;

class ExternalIdLoginPopup final : public ChoicePopup {
 public:
  platform::Task<ExternalIdLoginWindowResponse> Converse();
};

class ExternalIdLoginManager {
 public:
  ExternalIdLoginManager(FacebookIdManager& socialId, ScenesController& scenes,
                         engine::IAnalyticsEventProvider& analytics)
      : _socialId(socialId), _scenes(scenes), _analytics(analytics) {}

  // Ends when the player has declined, or the sign-in has ended or taken too long.
  platform::Task<> ShowFromMenu(bool fromObjectiveCenter);

 private:
  FacebookIdManager& _socialId;
  ScenesController& _scenes;
  engine::IAnalyticsEventProvider& _analytics;
};

// Does so from the Button on its node, which goes once they have signed in.
class SignInButton final : public platform::Component, public IAutoInitializable {
 public:
  void Inject(ExternalIdLoginManager& login, const FacebookIdManager& socialId);
  void Initialize() override;
  void Dispose() override { _disposables.DisposeItemsAndClear(); }

 private:
  platform::Ptr<ExternalIdLoginManager> _login;
  platform::Ptr<const FacebookIdManager> _socialId;
  platform::Task<> _signingIn = platform::Task<>::CompletedTask();
  platform::DisposalList _disposables;
};

}  // namespace client
