// What a sheet says of an item, one thing in a row. Where that is about another item, its picture stands in front.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

// As markup.
struct Fact {
  std::string Picture = {};
  std::string Text;
};

class FactList final : public platform::Component {
 public:
  void Show(const std::vector<Fact>& facts) const;

  static void Describe(platform::Description<FactList>& type);

 private:
  platform::Template<> _row;
};

}  // namespace client
