#pragma once

namespace NetWorkRequest {

void GetLuckDrawCount();
void LuckDraw();
void LuckDrawAD();

}  // namespace NetWorkRequest
