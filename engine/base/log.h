#pragma once

#include <functional>
#include <string>

namespace engine {

// One line to stderr, printf-like.
[[gnu::format(printf, 1, 2)]] void Log(const char* format, ...);

// A line about something that is missing or broken. The same line appears once in a run.
[[gnu::format(printf, 1, 2)]] void LogProblem(const char* format, ...);

// Hears every line of LogProblem, repeated ones too; tests fail on those that they do not expect.
void SetProblemListener(std::function<void(const std::string&)> listener);

}  // namespace engine
