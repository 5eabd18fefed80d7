/*
 * Checks when per-root objects are made and destroyed. Constructors and destructors append words
 * to one shared string, so each test clears it first and compares the whole history after
 * detail::EndRoot().
 */
#include "engine/objects/per_root.h"

#include <gtest/gtest.h>

#include <string>

namespace engine {
namespace {

std::string events;

struct Inner {
  Inner() { events += "+inner "; }
  ~Inner() { events += "-inner "; }
};
PerRoot<Inner> inner;

struct Outer {  // uses the other one to its end
  Outer() { *inner; }
  ~Outer() { events += inner.Exists() ? "-outer " : "-outer too late "; }
};
PerRoot<Outer> outer;

struct Latecomer {
  ~Latecomer() {
    try {
      *inner;
    } catch (const std::logic_error&) {
      events += "refused ";
    }
  }
};
PerRoot<Latecomer> latecomer;

TEST(PerRoot, LivesFromFirstUseToTheRootsEnd) {
  for (int root = 0; root < 2; ++root) {
    events.clear();
    EXPECT_FALSE(outer.Exists());
    EXPECT_EQ(&*outer, &*outer);
    // Destroys only Outer, hence the first "-outer". Inner survives, so the history has a single
    // "+inner" although Outer is made twice.
    outer.Reset();
    *outer;  // made anew, still after what it uses
    detail::EndRoot();
    EXPECT_EQ(events, "+inner -outer -outer -inner ");
  }
}

TEST(PerRoot, NothingIsMadeDuringTheTeardown) {
  events.clear();
  *latecomer;
  detail::EndRoot();
  EXPECT_EQ(events, "refused ");
  EXPECT_FALSE(inner.Exists());
}

}  // namespace
}  // namespace engine
