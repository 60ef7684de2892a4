/*
 * Connects the toggles and buttons of two pages to switches that are kept elsewhere. Start shows
 * the stored state in the toggles, and their handlers pass each change on at once. Clearing the
 * preferences depends on its order: note the debug features, delete, write the switches back, then
 * request the restart.
 */
#include "client/console/switches_pages.h"

#include "client/infra/content/server_config.h"
#include "platform/core/per_application.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;
using CloudPage = DevConsoleCloudControlController;

void CloudPage::Describe(Description<CloudPage>& type) {
  type.Members<&CloudPage::_clearPrefsAndRestart, &CloudPage::_generateRandomUserId,
               &CloudPage::_setServerConfigToDevUrl, &CloudPage::_disablePreviousIDToggle>();
}

void CloudPage::Start() {
  _generateRandomUserId->Clicked
      .Add([this] {
        _needs->OverrideIds.GenerateRandomID();
        Log::Info("Generated new random ID");
      })
      .AddTo(UntilDestroyed());
  _clearPrefsAndRestart->Clicked.Add([this] { OnClearPrefsAndRestartClick(); }).AddTo(UntilDestroyed());

  // Subscribed before the state is set, so that a change raised by SetIsOn also reaches the
  // handler, which shows or hides the button for new ids.
  _disablePreviousIDToggle->ValueChanged.Add([this](bool isOn) { OnOverrideLoginIdValueChanged(isOn); })
      .AddTo(UntilDestroyed());
  _disablePreviousIDToggle->SetIsOn(_needs->OverrideIds.IsOverridingPreviousLoginIDs().Value());

  // Here the state is set before the handler is added, so showing the stored value doesn't write
  // it back.
  _setServerConfigToDevUrl->SetIsOn(_needs->Server.OverrideServerConfigToDevUrl());
  _setServerConfigToDevUrl->ValueChanged
      .Add([this](bool isOn) { _needs->Server.SetOverrideServerConfigToDevUrl(isOn); })
      .AddTo(UntilDestroyed());
}

void CloudPage::OnOverrideLoginIdValueChanged(bool isOn) const {
  _generateRandomUserId->GetNode().SetActive(isOn);
  _needs->OverrideIds.SetOverrideLoginIds(isOn);
}

void CloudPage::OnClearPrefsAndRestartClick() const {
  std::vector<DebugFeature> enabled;
  // The enabled features must be noted before DeleteAll, which would take them with it.
  for (const auto& feature : NamedValues<DebugFeature>()) {
    if (EditorDebug::IsEnabled(feature.Value)) enabled.push_back(feature.Value);
  }
  PerApplication<Preferences>().DeleteAll();
  // The toggles on the page still hold both choices after the deletion, so they are the source for
  // writing them back.
  _needs->OverrideIds.SetOverrideLoginIds(_disablePreviousIDToggle->IsOn());
  _needs->Server.SetOverrideServerConfigToDevUrl(_setServerConfigToDevUrl->IsOn());
  // Only features that were on are written again. If two of five were on, two are set and the
  // other three stay deleted.
  for (const DebugFeature feature : enabled) EditorDebug::SetEnabled(feature, true);
  // Restarts at the end of this frame, before the engine can store its player again.
  TheApplicationEvents().WantsToRestart = true;
}

void DevConsoleDebugFeatureController::Describe(Description<DevConsoleDebugFeatureController>& type) {
  type.Members<&DevConsoleDebugFeatureController::_toggles>();
}

void DevConsoleDebugFeatureController::Start() {
  for (const auto& [feature, toggle] : _toggles) {
    // Set before the handler is added, so that opening the page stores nothing.
    toggle->SetIsOn(EditorDebug::IsEnabled(feature));
    toggle->ValueChanged.Add([feature](bool isOn) { EditorDebug::SetEnabled(feature, isOn); }).AddTo(UntilDestroyed());
  }
}

}  // namespace client
