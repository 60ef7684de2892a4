// Question marks: short stories between stages, in which the player chooses an option.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterQuestionMark();
void InstallQuestionMark(platform::Scope& run);

}  // namespace client
