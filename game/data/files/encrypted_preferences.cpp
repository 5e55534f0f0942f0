/*
 * Offers preferences in three layers. MGEncryptedData passes single values on to Prefs and can
 * also write a whole Copy as one encrypted text. MGCryptography does that encryption with a key
 * from the settings or, without one, with a random key that it keeps in the preferences; a failed
 * Decrypt can make MGEncryptedData begin a new Copy. DecodeData stores whole numbers through
 * MGEncryptedData, either plainly or as a string of binary digits, depending on
 * GAMESTATE::isUseDataDecode.
 */
#include "game/data/files/encrypted_preferences.h"

#include <stdexcept>

#include "engine/file/cipher.h"
#include "engine/file/preferences.h"
#include "engine/object/class_info.h"
#include "engine/object/game.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/core/constants.h"
#include "game/data/settings.h"

namespace game {

using engine::Prefs;

namespace MGEncryptedData {
DESCRIBE(Copy, floats, ints, strings);

namespace {
// Empty until ResetToEncrypt fills it; until then Save has no Copy to write and only flushes.
engine::Scoped<std::optional<Copy>> encData(engine::Scope::App);

template <class T>
void Set(const std::string& key, const T& value, bool save) {
  Prefs().Set(key, value);
  // Without save the value waits for a later flush, such as the one in Save.
  if (save) Prefs().Flush();
}
}  // namespace

void SetInt(const std::string& key, int value, bool save) { Set(key, value, save); }
void SetFloat(const std::string& key, float value, bool save) { Set(key, value, save); }
void SetString(const std::string& key, const std::string& value, bool save) { Set(key, value, save); }
int GetInt(const std::string& key, int other) { return Prefs().Int(key, other); }
float GetFloat(const std::string& key, float other) { return Prefs().Float(key, other); }
std::string GetString(const std::string& key, const std::string& other) { return Prefs().Text(key, other); }
bool HasKey(const std::string& key) { return Prefs().Has(key); }
void Save() {
  if (*encData) {
    // Six digits stand in front of the JSON, so a reader has to drop six characters after
    // decrypting.
    const std::string salt = std::to_string(engine::App().showRandom.Range(100'000, 999'999));
    Prefs().Set(CRYPTO_DATA_KEY, MGCryptography::Encrypt(salt + engine::ToJson(**encData).Write()));
  }
  Prefs().Flush();
}

Copy& ResetToEncrypt() {
  engine::LogInfo("Init _encData 8: the encrypted preferences begin anew");
  Prefs().Delete(CRYPTO_DATA_KEY);
  Prefs().Flush();
  // Replaces the Copy there was, so references from earlier calls are no longer valid.
  return encData->emplace();
}

}  // namespace MGEncryptedData

namespace MGCryptography {
namespace {

constexpr size_t kKey = 32, kVector = 16;  // bytes
constexpr char kOwnKey[] = "own key";

// The settings come first, then the key kept in the preferences, and only without both is a new
// one made and kept. Changing the key in the settings makes texts encrypted before unreadable.
std::string Key() {
  std::string text = TheSettings().preferencesKey;
  if (text.empty()) text = Prefs().Text(kOwnKey);
  if (text.empty()) {
    text = engine::ToBase64(engine::RandomBytes(kKey));
    Prefs().Set(kOwnKey, text);
  }
  const std::optional<std::string> key = engine::FromBase64(text);
  // Checks the decoded length: 32 bytes are 44 characters of base64.
  if (!key || key->size() != kKey) throw std::runtime_error("preferencesKey is not 32 bytes as base64");
  return *key;
}

void RefuseEmpty(const std::string& argument, const char* name) {
  if (argument.empty()) throw std::invalid_argument(name);
}

}  // namespace

std::string EncryptStringToBytes_Aes(const std::string& plainText, const std::string& key,
                                     const std::string& iv) {
  // Checked from left to right, so the exception names the first argument that is empty.
  RefuseEmpty(plainText, "plainText"), RefuseEmpty(key, "Key"), RefuseEmpty(iv, "IV");
  return engine::Encrypt(plainText, key, iv);
}
std::string DecryptStringFromBytes_Aes(const std::string& cipherText, const std::string& key,
                                       const std::string& iv) {
  RefuseEmpty(cipherText, "cipherText"), RefuseEmpty(key, "Key"), RefuseEmpty(iv, "IV");
  const std::optional<std::string> text = engine::Decrypt(cipherText, key, iv);
  if (!text) throw std::runtime_error("the key is wrong, or the text damaged");
  return *text;
}

std::string Encrypt(const std::string& plainText) {
  const std::string vector = engine::RandomBytes(kVector);
  // The vector goes in front, where Decrypt cuts off the first 16 bytes again. An empty text
  // throws before anything is encrypted.
  return engine::ToBase64(vector + EncryptStringToBytes_Aes(plainText, Key(), vector));
}

std::optional<std::string> Decrypt(const std::string& cipherText, bool resetOnError) {
  const std::optional<std::string> bytes = engine::FromBase64(cipherText);
  std::optional<std::string> text;
  // More than 16 bytes are needed, as something must follow the vector; Encrypt refuses empty
  // texts.
  if (bytes && bytes->size() > kVector)
    text = engine::Decrypt(std::string_view(*bytes).substr(kVector), Key(), bytes->substr(0, kVector));
  // The reset deletes the stored Copy whichever text failed, so resetOnError belongs only with the
  // text of that Copy.
  if (!text && resetOnError) MGEncryptedData::ResetToEncrypt();
  return text;
}

}  // namespace MGCryptography

namespace DecodeData {
namespace {
constexpr int64_t kFactor = 7919, kAdded = 4242;

// A plain number has a shorter key, so that it is never read as an obfuscated one.
std::string PlainKey(const std::string& key) { return key.substr(0, std::max<size_t>(key.size(), 2) - 2); }
}  // namespace

void Set(const std::string& key, int value) {
  if (GAMESTATE::isUseDataDecode) return MGEncryptedData::SetInt(PlainKey(key), value, true);
  // The multiplication is done in 64 bits, so no int overflows it. A value of 1 gives 7919 + 4242
  // = 12161, written as 10111110000001.
  uint64_t bits = static_cast<uint64_t>(value * kFactor + kAdded);
  std::string digits;
  do {
    digits.insert(digits.begin(), static_cast<char>('0' + (bits & 1)));
    bits >>= 1;
  } while (bits);
  MGEncryptedData::SetString(key, digits, true);
}

int Get(const std::string& key, int other) {
  if (GAMESTATE::isUseDataDecode) return MGEncryptedData::GetInt(PlainKey(key), other);
  const std::string digits = MGEncryptedData::GetString(key);
  // Set writes at least one digit, so an empty text means that there is no number yet.
  if (digits.empty()) return other;
  uint64_t bits = 0;
  for (const char digit : digits) {
    // Once the top bit is set, another shift would lose it, so a longer number throws, as does any
    // character but 0 and 1.
    if ((digit != '0' && digit != '1') || bits >> 63)
      throw std::invalid_argument("'" + key + "' holds no number");
    bits = bits << 1 | static_cast<uint64_t>(digit - '0');
  }
  const int64_t value = (static_cast<int64_t>(bits) - kAdded) / kFactor;
  // Negative numbers come back as 0: -1 is stored as the 64 bits of -3677, which decode to -1 and
  // are raised to 0 here.
  return static_cast<int>(std::max<int64_t>(value, 0));
}

}  // namespace DecodeData

}  // namespace game
