// Asks the player to connect the save with an account of the social network.
#pragma once

#include "client/contracts/screen_answers.h"
#include "client/ui/windows/choice_popup.h"
#include "client/utils/data/json_pref_fields.h"
#include "client/utils/scene/auto_initializable.h"

namespace engine {
class IAnalyticsEventProvider;
}

namespace client {

class FacebookIdManager;
class PlayerDataController;
class VarnholdResourceProvider;
enum class LoginWindowSource : std::int32_t;

class ExternalIdLoginPopup final : public ChoicePopup {
 public:
  platform::Task<ExternalIdLoginWindowResponse> Converse(bool fromSettings);

  static void Describe(platform::Description<ExternalIdLoginPopup>& type);

 private:
  platform::Weak<platform::Node> _fromPreloader;
  platform::Weak<platform::Node> _fromSettingsMenu;
};

class ExternalIdLoginManager final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    FacebookIdManager& SocialId;
    ScenesController& Scenes;
    const VarnholdResourceProvider& Resources;
    engine::IAnalyticsEventProvider& Analytics;
    const PlayerDataController& PlayerData;
  };
  explicit ExternalIdLoginManager(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _players.Dispose(); }

  // Both end when the player has declined, or when the sign-in has ended or takes too long.
  platform::Task<> ShowFromMenu(bool fromObjectiveCenter);
  // Only if the content says so, and only a few times. The player must have opened a chest, and must not be signed in.
  platform::Task<> ShowLoginInPreloaderIfNeeded();

 private:
  platform::Task<> Show(LoginWindowSource source);

  const Needs _needs;
  BooleanPlayerPrefField _shouldShowLoginWindowByPlayerProgress{OfPlayer("ShouldShowLoginWindowByPlayerProgress")};
  StructPlayerPrefField<std::int32_t> _timesShown{OfPlayer("NumTimesShowedLoginPopupWindowOnLogin")};
  platform::Subscription _players;
};

// Signs in when the Button on its node is pressed. The button is hidden when the player is signed in.
class SignInButton final : public platform::Component, public IAutoInitializable {
 public:
  struct Needs {
    ExternalIdLoginManager& Login;
    FacebookIdManager& SocialId;
    const PlayerDataController& PlayerData;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override { _disposables.DisposeItemsAndClear(); }

 private:
  bool IsSignedIn() const;

  platform::Late<Needs> _needs;
  platform::Task<> _signingIn = platform::Task<>::CompletedTask();
  platform::DisposalList _disposables;
};

}  // namespace client
