#pragma once

namespace protoDef {
class resGetGuide;
}

namespace NetWorkRequest {

// The record of the story talks and the guide. Both requests are repeatable.
void GetGuide();
void SetGuide(const protoDef::resGetGuide& record);

}  // namespace NetWorkRequest
