#include "platform/ui/module.h"

#include "platform/scene/component_type.h"
#include "platform/scene/validation.h"
#include "platform/text/localization.h"
#include "platform/ui/backdrop.h"
#include "platform/ui/canvas.h"
#include "platform/ui/groups.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/localize.h"
#include "platform/ui/theme.h"

namespace platform {

void RegisterUiComponents() {
  RegisterComponents<Canvas, Camera, CanvasGroup, Mask>();
  RegisterComponents<Graphic, Image, Label, Localize, Backdrop>();
  RegisterComponents<Row, Column, Grid, LayoutElement, Fit, SafeArea>();
  AddAssetCheck(&Theme::Check);
  AddAssetCheck([](Problems& problems) { TheLocalization().Check(problems); });
}

}  // namespace platform
