#pragma once

#include <asio/ip/tcp.hpp>
#include <asio/ssl.hpp>
#include <string>

struct Deployment;

// TLS 1.2, the authority that the server's certificate must come from, and the certificate that we show. Throws
// std::exception with the reason, never with the password.
void PrepareTls(asio::ssl::context& tls, const Deployment& where);

// Lets nobody but this host answer.
void ExpectServer(asio::ssl::stream<asio::ip::tcp::socket>& stream, const std::string& host);

// A peer that vanished without a word is noticed within about half a minute.
void NoticeDeadPeer(asio::ssl::stream<asio::ip::tcp::socket>::lowest_layer_type& socket);
