#include "server/net/Session.h"

#include <exception>
#include <iostream>
#include <utility>

#include "protocol/Frames.h"

namespace server {

void Session::Start() {
  std::error_code ignored;
  stream.lowest_layer().set_option(asio::ip::tcp::no_delay(true), ignored);
  stream.async_handshake(asio::ssl::stream_base::server,
                         [self = shared_from_this()](std::error_code error) { error ? self->Close() : self->Read(); });
}

void Session::Read() {
  if (closed) return;
  stream.async_read_some(asio::buffer(buffer), [self = shared_from_this()](std::error_code error, size_t count) {
    error ? self->Close() : self->Received(count);
  });
}

void Session::Received(size_t count) {
  bytesReceived += count;
  received.append(buffer.data(), count);
  try {
    const size_t taken = Frames::Take(received, [this](uint16_t id, std::string_view payload) {
      if (!closed) events.received(*this, id, payload);
    });
    received.erase(0, taken);
    Read();
  } catch (const std::exception& error) {
    std::clog << "a connection ends: " << error.what() << std::endl;
    Close();
  }
}

void Session::Send(std::string bytes) {
  if (closed || bytes.empty()) return;
  bytesSent += bytes.size();
  outgoing.push_back(std::move(bytes));
  if (outgoing.size() == 1) Write();
}

void Session::Write() {
  asio::async_write(stream, asio::buffer(outgoing.front()), [self = shared_from_this()](std::error_code error, size_t) {
    if (error) return self->Close();
    self->outgoing.pop_front();
    if (!self->outgoing.empty()) self->Write();
  });
}

void Session::Close() {
  if (std::exchange(closed, true)) return;
  std::error_code ignored;
  stream.lowest_layer().close(ignored);
  events.ended(*this);
}

}  // namespace server
