// Settings of this device under the names that the game uses, and texts that nobody else should read.
//
// Settings lie in the preferences, which only this app can read; they are no place for secrets.
#pragma once

#include <optional>
#include <string>

namespace game {

namespace MGEncryptedData {
void SetInt(const std::string& key, int value, bool save = false);
void SetFloat(const std::string& key, float value, bool save = false);
void SetString(const std::string& key, const std::string& value, bool save = false);
int GetInt(const std::string& key, int other = 0);
float GetFloat(const std::string& key, float other = 0);
std::string GetString(const std::string& key, const std::string& other = {});
bool HasKey(const std::string& key);
void Save();  // now; else within a tick
}  // namespace MGEncryptedData

// Texts with the key of the settings file, or one that this installation made for itself. Every text has a
// beginning of its own, so equal ones look different.
namespace MGCryptography {
std::string Encrypt(const std::string& plainText);
std::optional<std::string> Decrypt(const std::string& cipherText);  // none if it is not one of ours
}  // namespace MGCryptography

// Whole numbers that can't be read at a glance, such as whether somebody has ever bought something.
namespace DecodeData {
void Set(const std::string& key, int value);
int Get(const std::string& key, int other);  // never negative; throws for a text that Set did not write
}  // namespace DecodeData

}  // namespace game
