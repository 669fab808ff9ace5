#pragma once

namespace google::protobuf {
class Message;
}

// What the client asks of the server. Each feature adds its senders in Request/<Feature>.h and .cpp:
//
//   void NetWorkRequest::SetNickName(const std::string& name) {
//     protoDef::setNickName request;
//     request.set_nickname(name);
//     SendWithLoading(request);
//   }
//
// They return at once; the answer comes to its handler, see NetWorkRespond.h. Without a connection, and while the game
// quits, nothing is sent and nothing shown.
namespace NetWorkRequest {

void Send(const google::protobuf::Message& request);

// The player can't press anything until the answer's handler, or an error, takes the loading view away.
void SendWithLoading(const google::protobuf::Message& request);

}  // namespace NetWorkRequest
