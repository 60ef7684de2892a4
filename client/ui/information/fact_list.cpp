#include "client/ui/information/fact_list.h"

#include "client/ui/descriptions/description_parser.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

void FactList::Describe(platform::Description<FactList>& type) { type.Members<&FactList::_row>(); }

void FactList::Show(const std::vector<Fact>& facts) const {
  DestroyAllChildrenNow(GetNode());
  for (const Fact& fact : facts) {
    const platform::Node& row = _row.Instantiate(GetNode());
    platform::Node& picture = *row.Find("picture");
    picture.SetActive(!fact.Picture.empty());
    picture.Get<platform::Label>()->SetText(fact.Picture);
    row.Find("text")->Get<platform::Label>()->SetText(fact.Text);
  }
}

}  // namespace client
