// Runs a room's tests. An error line that a test did not expect makes it fail.
#include <gtest/gtest.h>

#include "engine/value/log.h"

namespace {
class NoErrorLines : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { before = engine::LoggedErrors(); }
  void OnTestEnd(const testing::TestInfo& test) override {
    if (engine::LoggedErrors() != before) ADD_FAILURE() << test.name() << " logged an error";
  }
  int before = 0;
};
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new NoErrorLines);
  return RUN_ALL_TESTS();
}
