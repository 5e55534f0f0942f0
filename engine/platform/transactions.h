// The store's paid transactions that the game has not completed yet. The store delivers them again whenever
// it is opened, also after a restart: complete one only when its goods are saved.
#pragma once

#include "engine/platform/store.h"

namespace engine::Transactions {

void Add(const Purchase& paid);  // for the store
std::vector<Purchase> Unfinished();
void Complete(const std::string& receipt);

}  // namespace engine::Transactions
