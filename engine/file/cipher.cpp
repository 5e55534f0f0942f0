/*
 * Wraps OpenSSL's cipher, digest and random functions so that they take and return byte strings.
 * Encrypt and Decrypt share Run, which differs only in its direction flag; ToUuid shapes bytes
 * that a caller got from elsewhere, such as a hash cut to 16 bytes.
 */
#include "engine/file/cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

#include "engine/value/text.h"

namespace engine {
namespace {

std::optional<std::string> Run(std::string_view from, std::string_view key, std::string_view vector,
                               bool encrypts) {
  // OpenSSL gets bare pointers without lengths and would read past the end of a shorter key or
  // vector.
  if (key.size() != 32 || vector.size() != 16) throw std::invalid_argument("a key has 32 bytes, a vector 16");
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                EVP_CIPHER_CTX_free);
  const auto bytes = [](std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
  };
  // Padding adds 1 to 16 bytes, so this is always room enough: 16 bytes of text become 32, in a
  // buffer of 48.
  std::string to(from.size() + 32, '\0');
  auto* out = reinterpret_cast<unsigned char*>(to.data());
  int written = 0, rest = 0;
  if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, bytes(key), bytes(vector), encrypts) ||
      !EVP_CipherUpdate(context.get(), out, &written, bytes(from), static_cast<int>(from.size())) ||
      !EVP_CipherFinal_ex(context.get(), out + written, &rest)) {
    // When decrypting, a wrong key or damaged bytes mostly end here through bad padding, but they
    // can also pass and give garbage.
    return {};
  }
  to.resize(static_cast<size_t>(written + rest));
  return to;
}

}  // namespace

std::string Encrypt(std::string_view text, std::string_view key, std::string_view vector) {
  // A failure here throws std::bad_optional_access, while Decrypt hands it to the caller as
  // nullopt.
  return Run(text, key, vector, true).value();
}
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key, std::string_view vector) {
  return Run(bytes, key, vector, false);
}

std::string Sha256(std::string_view bytes) {
  std::string sum(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(sum.data()), nullptr, EVP_sha256(),
             nullptr);
  return sum;
}

std::string RandomBytes(int count) {
  std::string bytes(static_cast<size_t>(count), '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1) {
    throw std::runtime_error("there are no random bytes");
  }
  return bytes;
}

std::string ToUuid(std::string bytes) {
  bytes.at(6) = char((bytes[6] & 0x0F) | 0x80);  // version 8: the other bits are the maker's own
  // The top two bits become 10, the UUID variant: 0xFF turns into 0xBF.
  bytes.at(8) = char((bytes[8] & 0x3F) | 0x80);
  std::string text = ToHex(bytes);
  // Each position counts the dashes already inserted, so the order matters; 32 digits become
  // groups of 8-4-4-4-12.
  for (const size_t dash : {8, 13, 18, 23}) text.insert(dash, "-");
  return text;
}

}  // namespace engine
