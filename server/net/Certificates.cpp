#include "server/net/Certificates.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/pkcs12.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <array>
#include <memory>
#include <stdexcept>

#include "server/files/Files.h"

namespace server {

namespace {

template <auto Free>
struct Freeing {
  void operator()(auto* object) const { Free(object); }
};
using Key = std::unique_ptr<EVP_PKEY, Freeing<EVP_PKEY_free>>;
using Certificate = std::unique_ptr<X509, Freeing<X509_free>>;
using Output = std::unique_ptr<BIO, Freeing<BIO_free_all>>;

template <class Result>
Result Check(Result result) {
  if (result) return result;
  char reason[256];
  ERR_error_string_n(ERR_get_error(), reason, sizeof reason);
  throw std::runtime_error(std::string("can't make the certificates: ") + reason);
}

std::string MakePassword() {
  std::array<unsigned char, 16> bytes{};
  Check(RAND_bytes(bytes.data(), bytes.size()) == 1);
  std::string text;
  for (const unsigned char byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string ToBase64(const std::string& text) {
  std::string code((text.size() + 2) / 3 * 4 + 1, '\0');
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(code.data()), reinterpret_cast<const unsigned char*>(text.data()),
                  static_cast<int>(text.size()));
  code.pop_back();
  return code;
}

void Extend(X509* certificate, X509* issuer, int kind, const char* value) {
  X509V3_CTX context;
  X509V3_set_ctx(&context, issuer, certificate, nullptr, nullptr, 0);
  X509_EXTENSION* extension = Check(X509V3_EXT_conf_nid(nullptr, &context, kind, value));
  X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
}

// Signed by the issuer, or by itself when there is none.
Certificate Make(const char* name, const Key& key, const Certificate& issuer, const Key& issuerKey) {
  Certificate certificate(Check(X509_new()));
  X509_set_version(certificate.get(), X509_VERSION_3);
  std::array<unsigned char, 8> serial{};
  Check(RAND_bytes(serial.data(), serial.size()) == 1);
  serial[0] &= 0x7F;
  const std::unique_ptr<BIGNUM, Freeing<BN_free>> number(Check(BN_bin2bn(serial.data(), serial.size(), nullptr)));
  Check(BN_to_ASN1_INTEGER(number.get(), X509_get_serialNumber(certificate.get())));
  // Always valid, as the machine's clock may be wrong today and right tomorrow.
  Check(ASN1_TIME_set(X509_getm_notBefore(certificate.get()), 0));
  Check(ASN1_TIME_set_string(X509_getm_notAfter(certificate.get()), "99991231235959Z"));
  X509_NAME* subject = X509_get_subject_name(certificate.get());
  Check(X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_UTF8, reinterpret_cast<const unsigned char*>(name), -1, -1,
                                   0));
  X509* signer = issuer ? issuer.get() : certificate.get();
  X509_set_issuer_name(certificate.get(), X509_get_subject_name(signer));
  X509_set_pubkey(certificate.get(), key.get());
  Extend(certificate.get(), signer, NID_basic_constraints, issuer ? "critical,CA:FALSE" : "critical,CA:TRUE");
  if (issuer) Extend(certificate.get(), signer, NID_subject_alt_name, (std::string("DNS:") + name).c_str());
  Check(X509_sign(certificate.get(), issuer ? issuerKey.get() : key.get(), EVP_sha256()));
  return certificate;
}

template <class Write>
void Save(const std::filesystem::path& file, Write write) {
  const Output output(Check(BIO_new(BIO_s_mem())));
  Check(write(output.get()));
  char* bytes = nullptr;
  const long length = BIO_get_mem_data(output.get(), &bytes);
  WriteFile(file, {bytes, static_cast<size_t>(length)});
}

}  // namespace

Certificates Certificates::In(const std::filesystem::path& folder) {
  const Certificates files{folder / "authority.pem", folder / "server.pem", folder / "server-key.pem",
                           folder / "client.pfx", folder / "client-password"};
  if (std::filesystem::exists(files.clientPassword)) return files;  // the last one written

  const Key authorityKey(Check(EVP_EC_gen("P-256")));
  const Key serverKey(Check(EVP_EC_gen("P-256")));
  const Key clientKey(Check(EVP_EC_gen("P-256")));
  const Certificate authority = Make("village authority", authorityKey, nullptr, nullptr);
  const Certificate server = Make("localhost", serverKey, authority, authorityKey);
  const Certificate client = Make("village client", clientKey, authority, authorityKey);

  Save(files.authority, [&](BIO* output) { return PEM_write_bio_X509(output, authority.get()); });
  Save(files.server, [&](BIO* output) { return PEM_write_bio_X509(output, server.get()); });
  Save(files.serverKey, [&](BIO* output) {
    return PEM_write_bio_PrivateKey(output, serverKey.get(), nullptr, nullptr, 0, nullptr, nullptr);
  });
  const std::string password = MakePassword();
  const std::unique_ptr<PKCS12, Freeing<PKCS12_free>> store(
      Check(PKCS12_create(password.c_str(), "village client", clientKey.get(), client.get(), nullptr, 0, 0, 0, 0, 0)));
  Save(files.client, [&](BIO* output) { return i2d_PKCS12_bio(output, store.get()); });
  WriteFile(files.clientPassword, ToBase64(password));
  return files;
}

}  // namespace server
