#pragma once

#include <asio/ip/tcp.hpp>

// A free port that stays with its test while the server there is down: bound, but not listened on, so that a client is
// refused and nobody else is given it.
class KeptPort {
 public:
  KeptPort() {
    socket.set_option(asio::socket_base::reuse_address(true));
    socket.bind({asio::ip::address_v4::loopback(), 0});
  }
  operator int() const { return socket.local_endpoint().port(); }

 private:
  asio::io_context context;
  asio::ip::tcp::acceptor socket{context, asio::ip::tcp::v4()};
};
