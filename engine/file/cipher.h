// Encryption, hashes, secure random bytes, and UUIDs of either.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// AES-256 in CBC mode with PKCS#7 padding: a key of 32 bytes and an initialization vector (IV) of 16.
std::string Encrypt(std::string_view text, std::string_view key, std::string_view vector);
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key, std::string_view vector);

std::string Sha256(std::string_view bytes);  // 32 bytes
std::string RandomBytes(int count);          // cryptographically secure
std::string ToUuid(std::string bytes);       // of 16 bytes; it sets six of their bits, which name its kind

}  // namespace engine
