// Device settings, and encryption of stored texts.
//
// Settings lie in the preferences, which only this app can read; they are no place for secrets.
#pragma once

#include <optional>
#include <string>

#include "engine/value/ordered_map.h"

namespace game {

namespace MGEncryptedData {
void SetInt(const std::string& key, int value, bool save = false);
void SetFloat(const std::string& key, float value, bool save = false);
void SetString(const std::string& key, const std::string& value, bool save = false);
int GetInt(const std::string& key, int other = 0);
float GetFloat(const std::string& key, float other = 0);
std::string GetString(const std::string& key, const std::string& other = {});
bool HasKey(const std::string& key);
void Save();  // writes now; otherwise changes are written within a tick

// Values that Save() also stores together, as one encrypted text. There are none before the first reset.
struct Copy {
  engine::OrderedMap<std::string, float> floats;
  engine::OrderedMap<std::string, int> ints;
  engine::OrderedMap<std::string, std::string> strings;
};
inline constexpr const char CRYPTO_DATA_KEY[] = "encData3";
Copy& ResetToEncrypt();  // begins an empty copy, and deletes the stored one
}  // namespace MGEncryptedData

// AES encryption with the key of the settings file, or one that this installation generated. Every text gets
// a random IV, so equal texts encrypt differently.
namespace MGCryptography {
std::string Encrypt(const std::string& plainText);
// nullopt if it can't be decrypted; with `resetOnError` that also resets the encrypted copy above.
std::optional<std::string> Decrypt(const std::string& cipherText, bool resetOnError = false);

// With a key of 32 bytes and an IV of 16 of the caller's own. An empty argument, and bytes that can't be
// decrypted, throw.
std::string EncryptStringToBytes_Aes(const std::string& plainText, const std::string& key,
                                     const std::string& iv);
std::string DecryptStringFromBytes_Aes(const std::string& cipherText, const std::string& key,
                                       const std::string& iv);
}  // namespace MGCryptography

// Obfuscated integers, such as whether the player has ever bought something.
namespace DecodeData {
void Set(const std::string& key, int value);
int Get(const std::string& key, int other);  // never negative; throws for a text that Set did not write
}  // namespace DecodeData

}  // namespace game
