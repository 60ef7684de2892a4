// Small panels that explain something on the screen. Their owners open and close them.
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

// Places the body above a point, but inside its own rectangle, with an arrow between the two. It doesn't move if the
// thing at that point moves.
class ToolTipPlacement final : public platform::Component {
 public:
  void SetToolTipPosition(platform::Vector2 screenPosition) const;

  static void Describe(platform::Description<ToolTipPlacement>& type);

 private:
  platform::Weak<platform::Node> _body;
  platform::Weak<platform::Node> _arrow;     // a child of the body, at its lower edge
  platform::Vector2 _margins{24, 24};        // distance from the edges
  platform::Vector2 _offsetInPixels{0, 16};  // towards the middle of the screen, and upwards
};

// Needs a ToolTipPlacement on the same node. The model must have a ScreenPosition.
template <class TModel>
class BaseToolTipView : public View<TModel> {
 public:
  platform::Task<> Activate() override {
    co_await View<TModel>::Activate();
    this->GetNode().template Get<ToolTipPlacement>()->SetToolTipPosition(this->GetModel().ScreenPosition);
  }
};

struct GenericToolTipModel {
  std::string TooltipText;  // must be translated already
  platform::Vector2 ScreenPosition;
};

class GenericToolTipView final : public BaseToolTipView<GenericToolTipModel> {
 public:
  static void Describe(platform::Description<GenericToolTipView>& type);

 private:
  void HandleDataInternal() override;

  platform::Weak<platform::Label> _descriptionText;
};

// Covers the screen while it is visible, and closes when the player taps anywhere: kit/notice.yaml.
class TapAwayNotice final : public platform::Component {
 public:
  void Show() { GetNode().SetActive(true); }
  void Hide() { GetNode().SetActive(false); }

  static void Describe(platform::Description<TapAwayNotice>& type);
};

}  // namespace client
