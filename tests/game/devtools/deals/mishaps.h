// The mishaps in which deals_test.cpp tries every deal.
#pragma once

#include "tests/game/devtools/deals/trial.h"
#include "tests/game/expected_errors.h"

namespace game::deals {

// The worst ones, which every deal meets in the short tests.
inline const std::vector<Mishap> kWorstMishaps{
    {.name = "the reply is lost", .passage = {.isAnswered = false}},
    {.name = "killed with the request on its way", .passage = {.arrives = false}, .killed = Killed::OnceSent},
    {.name = "killed with the reply on its way",
     .passage = {.isAnswered = false},
     .killed = Killed::OnceSent},
    {.name = "killed on a full disk with the reply on its way",
     .passage = {.isAnswered = false},
     .killed = Killed::OnceSent,
     .full = Full::BeforeTheTap},
    {.name = "killed after the disk was full at the reply",
     .passage = {.seconds = 0.5f},
     .killed = Killed::OnceAnswered,
     .full = Full::OnceSent},
    {.name = "tapped twice", .taps = 2, .mayFail = false}};
// With arrives = false the server never gets the request, while with isAnswered = false it has
// done its part and only the reply is missing. The half second of delay goes with Full::OnceSent,
// so that there is time to fill the disk between the request and its reply.
inline const std::vector<Mishap> kOtherMishaps{
    kNone,
    {.name = "the request is lost", .passage = {.arrives = false}},
    {.name = "the reply takes 8 seconds", .passage = {.seconds = 8}, .mayFail = false},
    {.name = "the reply comes twice", .passage = {.copies = 2}, .mayFail = false},
    {.name = "killed at the tap", .killed = Killed::AtOnce},
    {.name = "killed at the reply", .killed = Killed::OnceAnswered},
    {.name = "the disk is full", .full = Full::BeforeTheTap},
    {.name = "killed on a full disk", .killed = Killed::OnceAnswered, .full = Full::BeforeTheTap},
    {.name = "the disk is full at the reply", .passage = {.seconds = 0.5f}, .full = Full::OnceSent},
    {.name = "killed once the disk was full after it",
     .killed = Killed::OnceAnswered,
     .full = Full::OnceAnswered},
    {.name = "the screen is left", .leavesScreen = true, .mayFail = false},
    {.name = "the line breaks", .passage = {.isAnswered = false}, .breaksLine = true},
    {.name = "the request is lost, and it is tried on another phone",
     .passage = {.arrives = false},
     .killed = Killed::OnceSent,
     .isTriedElsewhere = true},
    {.name = "the reply is lost, and it is tried on another phone",
     .passage = {.isAnswered = false},
     .killed = Killed::OnceSent,
     .isTriedElsewhere = true}};

// Runs the mishaps one after another through a single Trial. The first deal alone decides which
// mishaps are skipped, so the list must not be empty.
inline void ExpectNoFaults(const std::vector<Deal>& deals, Server server,
                           const std::vector<Mishap>& mishaps) {
  // Both guards are declared before the trial, so they are destroyed after it and still stand
  // while it is torn down.
  const NetworkTrouble troubles;
  const Refusals refusals;
  std::string name;
  for (const Deal& deal : deals) name += (name.empty() ? "" : " and ") + deal.name;
  Trial trial(deals, server);
  for (const Mishap& mishap : mishaps) {
    if (mishap.isTriedElsewhere && !deals[0].holdsElsewhere) continue;
    // A second tap makes no sense for a deal that is earned anew each time, such as a chest for a
    // video, or that cannot repeat, such as an enemy's drop.
    if (mishap.taps > 1 && (deals[0].isEarned || !deals[0].canRepeat)) continue;
    const std::string faults = trial.FaultsAfter(mishap);
    if (std::getenv("DEALS_TELL"))
      std::printf("DEAL %s | %s | %s\n", name.c_str(), mishap.name.c_str(),
                  engine::Join(engine::Split(faults, "\n"), "; ").c_str());
    // EXPECT_EQ does not end the function, so the mishaps after a failed one are still tried.
    EXPECT_EQ(faults, "") << mishap.name;
  }
}

}  // namespace game::deals
