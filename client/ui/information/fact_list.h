// The lines of an item's information: first its effects, then the notes, which are smaller and in a block.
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
  platform::Weak<platform::Node> _notes;  // may be absent if there are no notes
};

}  // namespace client
