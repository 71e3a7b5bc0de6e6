// Counts what a piece of code takes from the heap, for frames that must not.
#pragma once

#include <cstdint>

// Since the program's start; always 0 under the sanitizers, which need the heap for themselves.
uint64_t heapAllocations();
