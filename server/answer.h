/*
 * Pairs a status number, 200 unless set, with body text.
 */
#pragma once

#include <string>

namespace loopback {

struct Answer {
  int status = 200;
  std::string body;
};

}  // namespace loopback
