#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>

namespace loopback {

// What can go wrong on the way. Tests order it for a path; "*" means every path.
enum class Fault {
  kCloseConnection,  // the request never arrives
  kLoseReply,        // it is handled, but the answer is lost
  kCutOff,           // half of the answer arrives
  kDelay,            // value: milliseconds before it is handled
  kHttpStatus,       // value: the status, with an error page
  kGarbage,          // random bytes
  kWrongKeys,        // enciphered for somebody else
  kStatus,           // value: the "status" of a refusal
};

struct FaultDetails {
  int value = 0;
  int times = 1;  // below 0: for ever
  int every = 1;  // 10: only each tenth request meets it
  std::string message;
};

class Faults {
 public:
  struct Plan {
    Fault fault;
    FaultDetails details;
    int requests = 0;
  };

  void Fail(const std::string& path, Fault fault, FaultDetails details = {});
  void Clear();

  // The fault that this request meets, if any; it counts.
  std::optional<Plan> Take(const std::string& path);

 private:
  std::mutex mutex_;
  std::map<std::string, Plan> plans_;
};

}  // namespace loopback
