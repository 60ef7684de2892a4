#include "client/ui/module.h"

#include "client/ui/descriptions/description_markup.h"
#include "client/ui/descriptions/special_icons.h"
#include "client/ui/layout/crops.h"
#include "client/ui/layout/followers.h"
#include "client/ui/scroll/scroll_components.h"
#include "client/ui/states/dynamic_view.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/text/effects.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;

void RegisterToolkit() {
  // descriptions/
  platform::RegisterTypes<DescriptionSyntax, EntityRichTextSpecialIconsConfig>();

  // layout/
  RegisterComponents<PercentageRectMask2D, PercentageRectMask2DShadow, NineSlicedFill, LayoutElementFitParent,
                     CanvasFollowWorldObject>();

  // scroll/
  RegisterComponents<ScrollRectCuller, ScrollRectCullerItem, ScrollRectExtended, ScrollRectEnableResetter,
                     ClickableScrollRectItem>();

  // states/
  RegisterComponents<LockedFeaturesStateAnimator, QuestRerollAnimatorState, ImageColorChanger, ImageSpriteChanger>();

  // text/
  RegisterComponents<VxText, VxTextTemplate, AlreadyLocalizedVxText, VxTextFollowOther, TwoValuesSliderText,
                     TextCounterAnimation, ShowSubText, TextParticle, TextParticleSystem>();
}

}  // namespace client
