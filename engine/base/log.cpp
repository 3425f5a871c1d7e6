/*
 * Formats printf-like text into a string and writes it to stderr as one line. Problem lines first
 * pass through a set shared by all threads, which lets just the first copy of a line be written.
 * The listener, if there is one, gets every copy.
 */
#include "engine/base/log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <set>

namespace engine {
namespace {

std::string FormatLine(const char* format, va_list arguments) {
  // Measuring uses up a va_list, so it reads a copy and `arguments` stays fresh for the second
  // pass.
  va_list measured;
  va_copy(measured, arguments);
  int length = std::vsnprintf(nullptr, 0, format, measured);
  va_end(measured);
  if (length < 0) return format;
  std::string line(length, '\0');
  std::vsnprintf(line.data(), length + 1, format, arguments);
  return line;
}

void Write(const std::string& line) {
  std::fprintf(stderr, "%s\n", line.c_str());
}

// Download threads log too.
struct Problems {
  std::mutex mutex;
  std::set<std::string> seen;
  std::function<void(const std::string&)> listener;
};
Problems& GetProblems() {
  static auto* problems = new Problems;
  return *problems;
}

}  // namespace

void Log(const char* format, ...) {
  va_list arguments;
  va_start(arguments, format);
  Write(FormatLine(format, arguments));
  va_end(arguments);
}

void LogProblem(const char* format, ...) {
  va_list arguments;
  va_start(arguments, format);
  std::string line = FormatLine(format, arguments);
  va_end(arguments);
  Problems& problems = GetProblems();
  std::function<void(const std::string&)> listener;
  bool first;
  {
    // Writing and the listener's call wait until the lock is released, so a listener may itself
    // call LogProblem or SetProblemListener without a deadlock.
    std::lock_guard lock(problems.mutex);
    first = problems.seen.insert(line).second;
    listener = problems.listener;
  }
  if (first) Write(line);
  if (listener) listener(line);
}

void SetProblemListener(std::function<void(const std::string&)> listener) {
  std::lock_guard lock(GetProblems().mutex);
  GetProblems().listener = std::move(listener);
}

}  // namespace engine
