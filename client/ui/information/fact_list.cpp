/*
 * Builds the list anew on each call, with one instance of a template for each fact, in the order
 * given. Effects go directly under the component's node and notes into their own block, which is
 * hidden if it would be empty.
 */
#include "client/ui/information/fact_list.h"

#include <algorithm>

#include "client/ui/descriptions/description_parser.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void FactList::Describe(Description<FactList>& type) {
  type.Members<&FactList::_row, &FactList::_note, &FactList::_notes>()
      .Tagged(Optional{"_note"})
      .Tagged(Optional{"_notes"});
}

void FactList::Show(const std::vector<Fact>& facts) const {
  // This removes whatever is under the node, so the block for the notes has to be somewhere else
  // in the tree.
  DestroyAllChildrenNow(GetNode());
  if (_notes) DestroyAllChildrenNow(*_notes);
  // If one line has a picture, the texts of all lines are indented, so that they are aligned.
  const bool arePictured = std::ranges::any_of(facts, [](const Fact& fact) { return !fact.Picture.empty(); });
  for (const Fact& fact : facts) {
    // _notes is used without a check, so a template without this block must not be given notes.
    const Node& row = (fact.IsNote ? _note : _row).Instantiate(fact.IsNote ? *_notes : GetNode());
    if (const Ptr<Node> picture = row.Find("picture")) {
      picture->SetActive(arePictured);
      picture->Get<Label>()->SetText(fact.Picture);
    }
    row.Find("text")->Get<Label>()->SetText(fact.Text);
  }
  if (_notes) _notes->SetActive(std::ranges::any_of(facts, &Fact::IsNote));
}

}  // namespace client
