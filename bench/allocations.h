#pragma once

#include <cstdlib>
#include <new>

// Counts what a program allocates. One file of it includes this.
namespace bench {

inline long allocations = 0;

}  // namespace bench

// Not inlined, or the compiler takes the pairs apart and warns.
[[gnu::noinline]] void* operator new(size_t size) {
  ++bench::allocations;
  if (void* place = std::malloc(size)) return place;
  throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++bench::allocations;
  return std::malloc(size);
}
[[gnu::noinline]] void operator delete(void* place) noexcept {
  std::free(place);
}
[[gnu::noinline]] void operator delete(void* place, size_t) noexcept {
  std::free(place);
}
