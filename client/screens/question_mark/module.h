// The question marks: short stories between stages, with a choice.
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterQuestionMark();
void InstallQuestionMark(platform::Scope& run);

}  // namespace client
