/*
 * Connects the generic dynamic view to an image's colour and picture. The base class calls Read
 * once in Awake to remember the scene's value, folds the active affectors over it with Combine,
 * and hands the result to Write.
 */
#include "client/ui/states/dynamic_view.h"

#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using platform::Color;
using platform::Description;

Color ImageColorChanger::Read() const { return VisualElement->Color(); }

void ImageColorChanger::Write(Color color) { VisualElement->SetColor(color); }

Color ImageColorChanger::Combine(const Color& soFar, const Color& wanted) const {
  // Without multiplying, the last active affector in the list wins. With it, each one tints the
  // result so far, starting from the scene's colour.
  return _toMultiplyBetweenOptions ? soFar * wanted : wanted;
}

void ImageColorChanger::Describe(Description<ImageColorChanger>& type) {
  type.Members<&ImageColorChanger::ViewAffectors, &ImageColorChanger::VisualElement,
               &ImageColorChanger::_toMultiplyBetweenOptions>();
}

std::string ImageSpriteChanger::Read() const { return VisualElement->PictureName(); }

void ImageSpriteChanger::Write(std::string picture) { VisualElement->SetPicture(std::move(picture)); }

void ImageSpriteChanger::Describe(Description<ImageSpriteChanger>& type) {
  type.Members<&ImageSpriteChanger::ViewAffectors, &ImageSpriteChanger::VisualElement>();
}

}  // namespace client
