/*
 * Fills a tile from a booster's asset, passing the gist and the information through the injected
 * parser. Inject therefore has to come before the first booster with such a text is shown.
 */
#include "client/ui/information/booster_tile.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/descriptions/description_parser.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void BoosterUiController::Describe(Description<BoosterUiController>& type) {
  type.Members<&BoosterUiController::_icon, &BoosterUiController::_name, &BoosterUiController::_gist,
               &BoosterUiController::_description>()
      .Tagged(Optional{"_name"})
      .Tagged(Optional{"_gist"})
      .Tagged(Optional{"_description"});
}

void BoosterUiController::Show(Ptr<const EntityBoosterAsset> booster) const {
  // An absent booster only hides the node. The old picture and texts stay in it until the next
  // booster replaces them.
  GetNode().SetActive(static_cast<bool>(booster));
  if (!booster) return;
  // The icon isn't tagged as optional, so it is used without a check, unlike the labels below.
  _icon->SetPicture(booster->Icon());
  if (_name) _name->SetText(booster->Name());
  if (_gist) _gist->SetText(_needs->Descriptions.ParseDescription(booster->Gist()));
  if (_description) _description->SetText(_needs->Descriptions.ParseDescription(booster->TranslatedInfo()));
}

}  // namespace client
