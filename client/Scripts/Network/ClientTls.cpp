#include "client/Scripts/Network/ClientTls.h"

#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/pkcs12.h>
#include <openssl/ssl.h>

#include <memory>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "engine/base/Files.h"

namespace {

template <auto Free>
struct Freeing {
  void operator()(auto* object) const { Free(object); }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, Freeing<Free>>;

[[noreturn]] void Fail(const std::string& what) {
  char reason[256] = "";
  ERR_error_string_n(ERR_get_error(), reason, sizeof reason);
  ERR_clear_error();
  throw std::runtime_error(what + ": " + reason);
}

std::string DecodeBase64(const std::string& code) {
  std::string bytes(code.size() / 4 * 3 + 3, '\0');
  const int length =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                      reinterpret_cast<const unsigned char*>(code.data()), static_cast<int>(code.size()));
  if (length < 0) throw std::runtime_error("the client certificate's password is not in base64");
  size_t padding = 0;
  while (padding < 2 && padding < code.size() && code[code.size() - 1 - padding] == '=') ++padding;
  bytes.resize(static_cast<size_t>(length) - padding);
  return bytes;
}

void ShowCertificate(SSL_CTX* tls, const Deployment& where) {
  const std::string name = where.clientCertificate.string();
  const auto file = engine::ReadFile(where.clientCertificate);
  if (!file) throw std::runtime_error(name + ": can't be read");
  const auto* bytes = reinterpret_cast<const unsigned char*>(file->data());
  const Owned<PKCS12, PKCS12_free> store(d2i_PKCS12(nullptr, &bytes, static_cast<long>(file->size())));
  if (!store) Fail(name);
  EVP_PKEY* key = nullptr;
  X509* certificate = nullptr;
  if (!PKCS12_parse(store.get(), DecodeBase64(where.pfxKey).c_str(), &key, &certificate, nullptr)) Fail(name);
  const Owned<EVP_PKEY, EVP_PKEY_free> ownedKey(key);
  const Owned<X509, X509_free> ownedCertificate(certificate);
  if (SSL_CTX_use_certificate(tls, certificate) != 1 || SSL_CTX_use_PrivateKey(tls, key) != 1) Fail(name);
}

}  // namespace

void PrepareTls(asio::ssl::context& tls, const Deployment& where) {
  SSL_CTX* context = tls.native_handle();
  SSL_CTX_set_min_proto_version(context, TLS1_2_VERSION);
  SSL_CTX_set_max_proto_version(context, TLS1_2_VERSION);
  // The first is several times as fast as what would be chosen otherwise.
  SSL_CTX_set1_groups_list(context, "X25519:P-256:P-384");
  tls.set_verify_mode(asio::ssl::verify_peer);
  if (where.certificateAuthority.empty()) {
    tls.set_default_verify_paths();
  } else {
    tls.load_verify_file(where.certificateAuthority.string());
  }
  if (!where.clientCertificate.empty()) ShowCertificate(context, where);
}

void ExpectServer(asio::ssl::stream<asio::ip::tcp::socket>& stream, const std::string& host) {
  if (host.empty()) throw std::runtime_error("no server is named");
  stream.set_verify_callback(asio::ssl::host_name_verification(host));
  SSL_set_tlsext_host_name(stream.native_handle(), host.c_str());
}

void NoticeDeadPeer(asio::ssl::stream<asio::ip::tcp::socket>::lowest_layer_type& socket) {
  socket.set_option(asio::ip::tcp::no_delay(true));
  socket.set_option(asio::socket_base::keep_alive(true));
  const int handle = socket.native_handle();
  const auto set = [&](int option, int value) { setsockopt(handle, IPPROTO_TCP, option, &value, sizeof value); };
  set(TCP_KEEPIDLE, 15);
  set(TCP_KEEPINTVL, 5);
  set(TCP_KEEPCNT, 3);
  set(TCP_USER_TIMEOUT, 30000);
}
