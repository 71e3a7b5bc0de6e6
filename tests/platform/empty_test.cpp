#include <gtest/gtest.h>
TEST(Empty, T) {}
