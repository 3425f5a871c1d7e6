#pragma once

#include <map>
#include <string>

namespace content {

// The names that an expression can use, innermost first.
class Scope {
 public:
  explicit Scope(const Scope* outer = nullptr) : outer_(outer) {}

  void Set(const std::string& name, std::string value) { values_[name] = std::move(value); }
  const std::string* Find(const std::string& name) const;
  const std::map<std::string, std::string>& Own() const { return values_; }
  const Scope* Outer() const { return outer_; }

 private:
  const Scope* outer_;
  std::map<std::string, std::string> values_;
};

// Puts values in the place of every {expression} in a text; {{ stands for a brace.
//
// An expression knows numbers, 'texts', names, + - * / %, == != < >, and, or, not, a ? b : c, and the
// functions
//   dark(colour, amount)   light(colour, amount)   mix(colour, colour, amount)   amounts from 0 to 1
//   fit(text, size, width)   the font size, at most `size`, at which the text is no wider than `width`
//   sin(degrees)  cos(degrees)  round(n)  floor(n)  min(a, b)  max(a, b)  pow(a, b)  pad(n, digits)
//   spaced(a_b)   first(n): 0,1,2 up to the n-th
//   beats(times, seconds, a, b)   the keys of a value that goes from a to b and back, each time in so many
//   seconds
// + joins two values of which one is no number. Throws Problem.
std::string FillIn(const std::string& text, const Scope& scope);

// Whether an expression's value counts as yes: anything but nothing, 0 and "false".
bool IsTrue(const std::string& value);

}  // namespace content
