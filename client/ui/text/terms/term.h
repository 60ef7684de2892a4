// The terms that code uses, with a header for each group. Each language must have all of them.
//
//   ScriptLocalization::Code::Free()                      "Free", in the current language
//   ScriptLocalization::Code_Picker::RerollTokenCostFormat(2)
#pragma once

#include <string>
#include <string_view>

#include "platform/text/format.h"

namespace client {

struct Term {
  std::string_view Key;

  std::string operator()() const;
  template <class... Arguments>
  std::string operator()(const Arguments&... arguments) const {
    return platform::Format((*this)(), arguments...);
  }
};

}  // namespace client
