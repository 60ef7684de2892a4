#include "client/utils/spare/widget_bindings.h"

#include "client/utils/data/shared_resource_access.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/reactive/reactive_action.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/module.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using platform::Button;
using platform::Subscription;

struct WidgetBindings : platform::SmallScene {
  WidgetBindings() {
    platform::RegisterUiComponents();
    Load("  children: [{name: pay, Button: }, {name: field, InputField: , Label: }]");
  }
  Button& Pay() const { return First<Button>(); }
};

TEST_F(WidgetBindings, ClicksExecuteAnActionUntilEitherGoes) {
  auto action = std::make_unique<ReactiveAction>();
  int executed = 0;
  action->Subscribe([&] { ++executed; }).Detach();
  const platform::Weak<Button> buttons[] = {nullptr, Pay()};
  Subscription binding = action->ExecuteWhenAnyButtonClicked(buttons);
  Pay().Clicked.Invoke();
  binding.Dispose();
  Pay().Clicked.Invoke();
  binding = action->ExecuteWhenButtonClicked(Pay());
  action.reset();
  Pay().Clicked.Invoke();
  EXPECT_EQ(executed, 1);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("Button is null"));
}

TEST_F(WidgetBindings, AWidgetIsUsableWhileFreeAndAllowed) {
  SharedResourceAccess spin;
  platform::Subject<bool> isAllowed;
  platform::Hold spinning = spin.Acquire();
  const Subscription binding = BindIsInteractable(Pay(), spin, isAllowed);
  EXPECT_TRUE(Pay().Interactable());
  isAllowed.OnNext(true);
  EXPECT_FALSE(Pay().Interactable());
  spinning.Dispose();
  EXPECT_TRUE(Pay().Interactable());
  Root->DestroyNow();
  isAllowed.OnNext(false);
}

TEST_F(WidgetBindings, AButtonWaitsForOneReleaseOfAGate) {
  SingleExecutionGate gate;
  platform::TaskSource<> first, second;
  for (const platform::Task<>& work : {first.Task(), second.Task()}) {
    [](SingleExecutionGate* its, platform::Task<> task) -> platform::Task<> {
      const platform::Hold turn = co_await its->Acquire();
      co_await task;
    }(&gate, work)
                                                               .Forget();
  }
  const Subscription binding = DisableButtonUntilGateReleased(gate, Pay());
  EXPECT_FALSE(Pay().Interactable());
  first.Complete();
  EXPECT_TRUE(gate.IsAcquired() && Pay().Interactable());
}

TEST_F(WidgetBindings, AFieldsStreamBeginsWithItsTextAtThatTime) {
  platform::InputField& field = First<platform::InputField>();
  const auto texts = OnValueChangedAsObservable(field);
  field.SetText("a");
  std::vector<std::string> heard;
  const Subscription listening = texts.Subscribe([&](const std::string& text) { heard.push_back(text); });
  field.SetText("ab");
  EXPECT_THAT(heard, testing::ElementsAre("a", "ab"));
}

}  // namespace
}  // namespace client
