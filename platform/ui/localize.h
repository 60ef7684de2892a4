// Shows a term in the current language in the label of its node: `Localize: Code/Continue`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/scene/component.h"
#include "platform/text/format.h"

namespace platform {

// A component that receives the translation instead of the label.
class ILocalizeTarget {
 public:
  virtual void ShowTranslation(const std::string& translation) = 0;

 protected:
  ~ILocalizeTarget() = default;
};

class Localize final : public Component {
 public:
  const std::string& Term() const { return _term; }
  void SetTerm(std::string term);
  // Fills the placeholders in the translation, also after a change of language. Throws a FormatException if the
  // translation is invalid.
  void SetArguments(std::vector<FormatArgument> arguments);

  void OnFieldsChanged() override { Show(); }
  void Check(Problems& problems) const override;
  static void Describe(Description<Localize>& type);

 private:
  void OnEnable() override;
  void Show();

  std::string _term;
  std::optional<std::vector<FormatArgument>> _arguments;
};

}  // namespace platform
