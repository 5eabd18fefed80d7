#pragma once
// Adds "allocations" per round to a benchmark's line.
#include <benchmark/benchmark.h>

#include <cstdint>

int64_t AllocationsSoFar();  // of the whole process

class MemoryCount {
 public:
  explicit MemoryCount(benchmark::State& state) : state_(state), before_(AllocationsSoFar()) {}
  ~MemoryCount() {
    state_.counters["allocations"] =
        benchmark::Counter(double(AllocationsSoFar() - before_), benchmark::Counter::kAvgIterations);
  }

 private:
  benchmark::State& state_;
  int64_t before_;
};
