// What can be measured of content, each with the players and runs that it takes.
#pragma once

namespace app {

class Laboratory;
class Report;

// worlds.cpp: how hard runs are
void MeasureWorlds(Laboratory& lab, Report& report);
void MeasureNewcomers(Laboratory& lab, Report& report);
void MeasureNextWorlds(Laboratory& lab, Report& report);
void MeasureEndless(Laboratory& lab, Report& report);
void MeasureStakes(Laboratory& lab, Report& report);

// starts.cpp: whether anybody is lost before having begun
void MeasureStarts(Laboratory& lab, Report& report);

// choices.cpp: what it matters what one takes
void MeasureRelics(Laboratory& lab, Report& report);
void MeasureWorth(Laboratory& lab, Report& report);
void MeasureQuestions(Laboratory& lab, Report& report);
void MeasurePicks(Laboratory& lab, Report& report);
void MeasureSymbols(Laboratory& lab, Report& report);
void MeasureVariety(Laboratory& lab, Report& report);
void MeasureAnswers(Laboratory& lab, Report& report);
void MeasureBets(Laboratory& lab, Report& report);
void MeasurePledges(Laboratory& lab, Report& report);
void MeasureLeads(Laboratory& lab, Report& report);

// builds.cpp: what goes too well together
void MeasureBuilds(Laboratory& lab, Report& report);

// weeks.cpp: how far a player comes
void MeasureWeeks(Laboratory& lab, Report& report);

}  // namespace app
