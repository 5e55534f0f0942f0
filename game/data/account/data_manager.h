// The account's numbers and texts. Reads never fail; a write counts at once and reaches the server when that
// can be reached, in this run or a later one.
//
//   DataManager::GetDataInt("RVI")
//   DataManager::SendChangeDataAsync("RVI", -1);          queued, also while offline
//
// SendSetDataSync, which counts only when the server has said so, is an order: game/net/session/orders.h.
#pragma once

#include "engine/event/callback.h"
#include "engine/value/date_time.h"
#include "engine/value/json.h"
#include "game/data/account/data_keys.h"
#include "game/data/currency/consume_gem_pos.h"

namespace game {

using Numbers = engine::OrderedMap<std::string, double>;
using Texts = engine::OrderedMap<std::string, std::string>;

namespace DataManager {

using engine::Callback;
using engine::DateTime;

// The number's integer part, at most a hundred million either way, so that callers can add and multiply it;
// `other` if the key is missing. An id that the server gives out is a GetDataNumber.
int GetDataInt(const std::string& key, int other = 0);
double GetDataNumber(const std::string& key, double other = 0);
std::string GetDataString(const std::string& key);
// The current time if the key is missing. Throws invalid_argument for a text that is not a date.
DateTime GetDataDateTime(const std::string& key);
// "3-7-12" has three numbers, an empty text none.
std::vector<float> ConvertStringToList(const std::string& text, char separator);

// Local writes: they are not sent to the server.
void SetData(const std::string& key, double value);
void SetData(const std::string& key, const std::string& value);
void SetData(const Numbers& values);  // also tells the balances' listeners
void SetData(const Texts& values);
void ChangeData(const std::string& key, double delta);
void ChangeData(const Numbers& deltas);
inline void SetLocalData(const std::string& key, double value) { SetData(key, value); }

void SendSetDataAsync(const std::string& key, double value);
void SendSetDataAsync(const Numbers& values);
void SendChangeDataAsync(const std::string& key, double delta, const std::string& comment = "cd2");
void SendChangeDataAsync(const Numbers& deltas, const std::string& comment = "cd2");
void SendSetDataStringAsync(const std::string& key, const std::string& value);
void SendSetDataDateTimeAsync(const std::string& key, DateTime date);
void SendChangeGemAsync(double change, ConsumeGemPos pos);

// Closes the open account, before a restart. Its saves stay on the disk; the next one is opened on first
// use.
void ClearAllData();

}  // namespace DataManager
}  // namespace game
