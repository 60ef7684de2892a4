// Small panels that explain something on the screen. When they open and close is up to their owners.
//
//   {name: tip, use: tooltip, GenericToolTipView: , children: [{name: descriptionText, use: sentence}]}
//   co_await _tip->SetData({text, icon.Position()}); co_await _tip->Activate();
#pragma once

#include <string>

#include "client/ui/controllers/view.h"

namespace platform {
class Label;
}

namespace client {

// Puts a body above a point, inside its own rectangle, and an arrow between the two. It doesn't follow what it points
// at.
class ToolTipPlacement final : public platform::Component {
 public:
  void SetToolTipPosition(platform::Vector2 screenPosition) const;

  static void Describe(platform::Description<ToolTipPlacement>& type);

 private:
  platform::Weak<platform::Node> _body;
  platform::Weak<platform::Node> _arrow;     // a child of the body, on its lower edge
  platform::Vector2 _margins{24, 24};        // to the edges
  platform::Vector2 _offsetInPixels{0, 16};  // towards the middle of the screen, and up
};

// Stands beside a ToolTipPlacement. Its model has a ScreenPosition.
template <class TModel>
class BaseToolTipView : public View<TModel> {
 public:
  platform::Task<> Activate() override {
    co_await View<TModel>::Activate();
    this->GetNode().template Get<ToolTipPlacement>()->SetToolTipPosition(this->GetModel().ScreenPosition);
  }
};

struct GenericToolTipModel {
  std::string TooltipText;  // translated already
  platform::Vector2 ScreenPosition;
};

class GenericToolTipView final : public BaseToolTipView<GenericToolTipModel> {
 public:
  static void Describe(platform::Description<GenericToolTipView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Label> _descriptionText;
};

// Covers the screen while it is shown, and goes at a tap anywhere: kit/notice.yaml.
class TapAwayNotice final : public platform::Component {
 public:
  void Show() { GetNode().SetActive(true); }
  void Hide() { GetNode().SetActive(false); }

  static void Describe(platform::Description<TapAwayNotice>& type);
};

}  // namespace client
