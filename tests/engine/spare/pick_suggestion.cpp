/*
 * Parses synergy rows from CSV text and looks them up by a pair of entity ids. Parsing stops at
 * the first broken line but keeps the rows before it.
 */
#include "engine/spare/pick_suggestion.h"

#include <fmt/format.h>

namespace engine {

using platform::Guid;
using testing::ElementsAre;
using testing::Field;
using testing::FieldsAre;
using testing::Optional;

TEST(EntitySynergyData, FilesRowsByBothEntitiesUpToTheFirstBrokenLine) {
  const Guid heron = Guid::New(), eel = Guid::New(), reed = Guid::New();
  // The first line has a word where a number belongs, the second lacks its last field.
  for (const std::string_view broken : {"a,b,1,2,3,much,5,Symbol", "a,b,1,2,3,4,5"}) {
    SCOPED_TRACE(broken);
    // The header, the blank line and the mixed line endings must not count as broken.
    const EntitySynergyData data(
        fmt::format("symbol,deck_symbol,spins,empties,amount,value,samples,type\r\n"
                    "{0},{1},1,2,3,4.5,6,Symbol\r\n\r\n"
                    "{0},{2},7,0,1,1,1,Symbol\n"
                    "{1},{0},8,0,1,1,1,Symbol\n"
                    "{0},{1},9,0,1,1,1,Symbol\n"
                    "{3}\n"
                    "{2},{0},10,0,1,1,1,Symbol\n",
                    heron.ToString(), eel.ToString(), reed.ToString(), broken));
    EXPECT_THAT(
        data.GetAllEntitySynergies(heron),
        Optional(ElementsAre(ElementsAre(FieldsAre(heron.ToString(), eel.ToString(), 1, 2, 3, 4.5f, 6, "Symbol"),
                                         Field(&SynergyDataRow::Spins, 9)))));
    EXPECT_THAT(data.GetEntitySynergiesSubSet(heron, {reed.ToString()}),
                Optional(ElementsAre(ElementsAre(Field(&SynergyDataRow::Spins, 7)))));
    // Reed comes first only in the row after the broken line, and being second in a pair does not
    // count.
    EXPECT_FALSE(data.GetAllEntitySynergies(reed));
  }
}

}  // namespace engine
