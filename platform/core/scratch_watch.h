/*
 * Measures the processor time that a thread spends in a scope, without waiting, and prints it to
 * stderr, indented by depth, if it exceeds 0.3 milliseconds.
 */
#pragma once
#include <time.h>
#include <cstdio>
#include <string>
struct ScratchWatch {
  static double Now() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) * 1e3 + double(t.tv_nsec) / 1e6;
  }
  static inline int depth = 0;
  std::string Name;
  double Start = Now();
  explicit ScratchWatch(std::string n) : Name(std::move(n)) { ++depth; }
  ~ScratchWatch() {
    --depth;
    const double d = Now() - Start;
    if (d > 0.3) std::fprintf(stderr, "WATCH %*s%s %.2f\n", depth * 2, "", Name.c_str(), d);
  }
};
