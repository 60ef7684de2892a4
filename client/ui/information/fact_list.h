// What a sheet says of an item, one thing in a row: first what it does, then notes, smaller and together.
#pragma once

#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

struct Fact;

class FactList final : public platform::Component {
 public:
  void Show(const std::vector<Fact>& facts) const;

  static void Describe(platform::Description<FactList>& type);

 private:
  platform::Template<> _row;
  platform::Template<> _note;
  platform::Weak<platform::Node> _notes;  // may be left out by lists without any
};

}  // namespace client
