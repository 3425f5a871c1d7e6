/*
 * Creates the table on first use; after Release the next Get starts again with zeros and false.
 */
#include "game/app/common_vars.h"

#include <memory>

namespace {
std::unique_ptr<CommonVars> instance;
}

CommonVars& CommonVars::Get() {
  if (!instance) instance.reset(new CommonVars);
  return *instance;
}

void CommonVars::Release() {
  instance.reset();
}
