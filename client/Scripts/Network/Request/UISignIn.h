#pragma once

namespace NetWorkRequest {

void GetSignIn();
void SetSignIn();

}  // namespace NetWorkRequest
