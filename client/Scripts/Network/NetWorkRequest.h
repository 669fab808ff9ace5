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
//   void NetWorkRequest::GetNickName() { SendRepeatable(protoDef::getNickName()); }
//
// They return at once; the answer comes to its handler, see NetWorkRespond.h. While the game quits, nothing is sent.
namespace NetWorkRequest {

// For a request that must not reach the server twice. If it is refused, lost with the connection or made without one,
// its NetWorkRespond::Failure runs.
void Send(const google::protobuf::Message& request);
// The player can't press anything until the answer's handler, or an error, takes the loading view away.
void SendWithLoading(const google::protobuf::Message& request);

// For a question, or a change that the server pays only once. If it is lost with the connection or made without one, it
// is sent after the next login: in the order of the calls, and equal requests once.
void SendRepeatable(const google::protobuf::Message& request);
void SendRepeatableWithLoading(const google::protobuf::Message& request);

}  // namespace NetWorkRequest
