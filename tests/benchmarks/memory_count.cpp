#include "memory_count.h"

#include "allocations.h"
