/*
 * Replaces the expressions in a text by their values. FillIn cuts out what stands between braces
 * and hands it to a Parser, which computes while it reads, without building a tree. All values are
 * strings; arithmetic turns them into numbers and back through ToNumber and FromNumber. Names are
 * looked up in a chain of scopes, and mistakes end in a Problem.
 */
#include "content/tool/expression.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <vector>

#include "content/tool/problem.h"
#include "content/tool/text_width.h"

namespace content {
namespace {

bool ToNumber(const std::string& text, double& number) {
  // The first character is checked because strtod would also accept leading blanks or words such
  // as "inf". The whole text must be used up, so "12px" is no number.
  if (text.empty() || std::strchr("0123456789.-+", text[0]) == nullptr) return false;
  char* end = nullptr;
  number = std::strtod(text.c_str(), &end);
  return *end == '\0';
}

std::string FromNumber(double number) {
  char text[64];
  // Hides the small errors of floating point, so that 2.9999999999 becomes "3". Equality compares
  // texts, which makes one spelling for a number important.
  if (std::abs(number - std::round(number)) < 1e-9) {
    std::snprintf(text, sizeof text, "%.0f", std::round(number) + 0.0);
    return std::strcmp(text, "-0") == 0 ? "0" : text;
  }
  // Six decimals are kept at every step, so 1 / 3 * 3 gives 0.999999. The point stops the removal
  // of zeros: "2.500000" becomes "2.5".
  std::snprintf(text, sizeof text, "%.6f", number);
  std::string result = text;
  while (result.back() == '0') result.pop_back();
  if (result.back() == '.') result.pop_back();
  return result;
}

struct Colour {
  double r, g, b;
};

Colour ToColour(const std::string& text) {
  unsigned r = 0, g = 0, b = 0;
  // The length is checked as well, since sscanf would ignore anything after the sixth digit.
  if (text.size() != 7 || std::sscanf(text.c_str(), "#%2x%2x%2x", &r, &g, &b) != 3) {
    throw Problem("'" + text + "' is no colour (#rrggbb)");
  }
  return {r / 255.0, g / 255.0, b / 255.0};
}

std::string FromColour(const Colour& colour) {
  // An amount outside 0 to 1 can push a channel past its range; clamping keeps it at two digits.
  auto byte = [](double value) { return static_cast<int>(std::lround(std::clamp(value, 0.0, 1.0) * 255)); };
  char text[8];
  std::snprintf(text, sizeof text, "#%02x%02x%02x", byte(colour.r) & 255, byte(colour.g) & 255,
                byte(colour.b) & 255);
  return text;
}

std::string Mix(const std::string& from, const std::string& to, double amount) {
  const Colour a = ToColour(from), b = ToColour(to);
  // Halfway from #000000 to #ffffff is 127.5 a channel, rounded to 128: #808080.
  return FromColour({a.r + (b.r - a.r) * amount, a.g + (b.g - a.g) * amount, a.b + (b.b - a.b) * amount});
}

// A recursive descent parser with one method for each level of binding, from Choice, the loosest,
// to Single, the tightest. It keeps only a pointer into the text and a reference to the scope, so
// both must outlive it.
class Parser {
 public:
  Parser(const std::string& text, const Scope& scope) : at_(text.c_str()), scope_(scope) {}

  std::string Run() {
    std::string value = Choice();
    // Anything left over is an error, such as the second sign in 1 < 2 < 3.
    if (Peek() != '\0') throw Problem("'" + std::string(at_) + "' is not understood");
    return value;
  }

 private:
  char Peek() {
    while (*at_ == ' ' || *at_ == '\n') ++at_;
    return *at_;
  }
  bool Take(const char* sign) {
    Peek();
    const size_t length = std::strlen(sign);
    if (std::strncmp(at_, sign, length) != 0) return false;
    // A word must end where the sign ends, or the name "order" would be read as "or" and "der".
    // When nothing is taken, only blanks have been skipped.
    if (std::isalpha(sign[0]) && (std::isalnum(at_[length]) || at_[length] == '_')) return false;
    at_ += length;
    return true;
  }
  void Expect(const char* sign) {
    if (!Take(sign)) throw Problem(std::string("'") + sign + "' is missing before '" + at_ + "'");
  }
  static double Number(const std::string& text) {
    double number = 0;
    if (!ToNumber(text, number)) throw Problem("'" + text + "' is no number");
    return number;
  }

  std::string Choice() {
    std::string condition = Either();
    if (!Take("?")) return condition;
    // Both branches are computed, as reading and computing are one, so a mistake in the branch not
    // chosen throws too.
    std::string yes = Choice();
    Expect(":");
    std::string no = Choice();
    return IsTrue(condition) ? yes : no;
  }
  std::string Either() {
    std::string left = Both();
    while (Take("or")) {
      std::string right = Both();
      // The result is the deciding value itself, not 1 or 0: '' or 'x' gives x. The right side is
      // read in either case, to move past it.
      if (!IsTrue(left)) left = right;
    }
    return left;
  }
  std::string Both() {
    std::string left = Comparison();
    while (Take("and")) {
      std::string right = Comparison();
      if (IsTrue(left)) left = right;
    }
    return left;
  }
  std::string Comparison() {
    // Calls itself, so "not a == b" means not (a == b), while "not a and b" negates a alone.
    if (Take("not")) return IsTrue(Comparison()) ? "0" : "1";
    std::string left = Sum();
    // Equality compares texts, so '1.0' == 1 is no; < and > need numbers.
    if (Take("==")) return left == Sum() ? "1" : "0";
    if (Take("!=")) return left != Sum() ? "1" : "0";
    if (Take("<")) return Number(left) < Number(Sum()) ? "1" : "0";
    if (Take(">")) return Number(left) > Number(Sum()) ? "1" : "0";
    return left;
  }
  std::string Sum() {
    std::string left = Product();
    while (true) {
      if (Take("+")) {
        std::string right = Product();
        double a = 0, b = 0;
        // Quoted digits count as numbers too: '1' + '2' is 3. It goes from left to right, so 1 + 2
        // + 'a' is 3a, but 'a' + 1 + 2 is a12.
        left = ToNumber(left, a) && ToNumber(right, b) ? FromNumber(a + b) : left + right;
      } else if (Take("-")) {
        left = FromNumber(Number(left) - Number(Product()));
      } else {
        return left;
      }
    }
  }
  std::string Product() {
    std::string left = Single();
    while (true) {
      if (Take("*")) {
        left = FromNumber(Number(left) * Number(Single()));
      } else if (Take("/")) {
        const double right = Number(Single());
        if (right == 0) throw Problem("division by zero");
        left = FromNumber(Number(left) / right);
      } else if (Take("%")) {
        const double right = Number(Single());
        if (right == 0) throw Problem("division by zero");
        // The result takes the sign of the left side: -7 % 3 is -1.
        left = FromNumber(std::fmod(Number(left), right));
      } else {
        return left;
      }
    }
  }
  std::string Single() {
    if (Take("-")) return FromNumber(-Number(Single()));
    if (Take("(")) {
      std::string value = Choice();
      Expect(")");
      return value;
    }
    const char first = Peek();
    if (first == '\'') {
      // There is no escape, so a text can't contain a single quote.
      const char* end = std::strchr(at_ + 1, '\'');
      if (end == nullptr) throw Problem("a text lacks its closing '");
      std::string value(at_ + 1, end);
      at_ = end + 1;
      return value;
    }
    if (std::isdigit(first) || first == '.') {
      char* end = nullptr;
      const double value = std::strtod(at_, &end);
      at_ = end;
      // Brings the number into its usual spelling, so that 1.50 equals 1.5.
      return FromNumber(value);
    }
    std::string name;
    while (std::isalnum(*at_) || *at_ == '_') name += *at_++;
    if (name.empty()) throw Problem("a value is missing before '" + std::string(at_) + "'");
    // A name before a parenthesis is a function, even if the scope has a value of that name.
    if (Take("(")) return Call(name);
    const std::string* value = scope_.Find(name);
    if (value == nullptr) throw Problem("'" + name + "' has no value here");
    return *value;
  }
  std::string Call(const std::string& name) {
    std::vector<std::string> arguments;
    // The arguments are computed before the name is looked at. Missing ones are noticed only when
    // a function asks for them, and surplus ones are ignored.
    while (!Take(")")) {
      if (!arguments.empty()) Expect(",");
      arguments.push_back(Choice());
    }
    auto text = [&](size_t index) {
      if (index >= arguments.size()) throw Problem(name + "() needs more arguments");
      return arguments[index];
    };
    auto number = [&](size_t index) { return Number(text(index)); };
    const double radians = M_PI / 180;
    if (name == "dark") return Mix(text(0), "#1b2350", number(1));
    if (name == "light") return Mix(text(0), "#ffffff", number(1));
    if (name == "mix") return Mix(text(0), text(1), number(2));
    if (name == "sin") return FromNumber(std::sin(number(0) * radians));
    if (name == "cos") return FromNumber(std::cos(number(0) * radians));
    if (name == "round") return FromNumber(std::round(number(0)));
    if (name == "floor") return FromNumber(std::floor(number(0)));
    if (name == "min") return FromNumber(std::min(number(0), number(1)));
    if (name == "max") return FromNumber(std::max(number(0), number(1)));
    if (name == "pow") return FromNumber(std::pow(number(0), number(1)));
    if (name == "fit") {
      const double width = TextWidth(text(0), text(3));
      // The width is taken as that at size 1: with 5, a size of 20 and a limit of 80, 100 is too
      // wide and the size becomes 80 / 5 = 16.
      return FromNumber(width * number(1) > number(2) ? number(2) / width : number(1));
    }
    if (name == "spaced") {  // for words in the lists of <each>
      std::string words = text(0);
      std::replace(words.begin(), words.end(), '_', ' ');
      return words;
    }
    if (name == "beats") {  // the keys of a wing that beats, a rotor that turns
      std::string keys;
      for (int i = 0; i < 2 * number(0); ++i) {
        keys += FromNumber(i * number(1) / 2) + " " + text(2 + i % 2) + " in-out; ";
      }
      // Ends on the first value, without easing: beats(2, 1, 0, 10) gives "0 0 in-out; 0.5 10
      // in-out; 1 0 in-out; 1.5 10 in-out; 2 0".
      return keys + FromNumber(number(0) * number(1)) + " " + text(2);
    }
    if (name == "pad") {
      std::string digits = text(0);
      // pad(7, 3) is 007; a text that is long enough stays whole.
      return std::string(std::max(0, static_cast<int>(number(1)) - static_cast<int>(digits.size())), '0') +
             digits;
    }
    if (name == "first") {  // the numbers of a group's members
      std::string numbers;
      for (int i = 0; i < number(0); ++i) numbers += (i > 0 ? "," : "") + std::to_string(i);
      return numbers;
    }
    throw Problem("there is no function " + name + "()");
  }

  const char* at_;
  const Scope& scope_;
};

}  // namespace

const std::string* Scope::Find(const std::string& name) const {
  auto it = values_.find(name);
  if (it != values_.end()) return &it->second;
  // An inner value hides an outer one of the same name. The pointer leads into the scope that
  // holds the value, and null means that none does.
  return outer_ != nullptr ? outer_->Find(name) : nullptr;
}

std::string FillIn(const std::string& text, const Scope& scope) {
  size_t brace = text.find('{');
  if (brace == std::string::npos) return text;
  std::string result;
  size_t done = 0;
  while (brace != std::string::npos) {
    result.append(text, done, brace - done);
    // Looked at before an expression is, and both braces are passed over, so that the second one
    // opens nothing: "a{1+2}b{{c" becomes "a3b{c".
    if (brace + 1 < text.size() && text[brace + 1] == '{') {
      result += '{';
      done = brace + 2;
    } else {
      // The first closing brace ends the expression, even inside a quoted text. Values put in
      // aren't searched for braces again.
      const size_t end = text.find('}', brace);
      if (end == std::string::npos) throw Problem("a { lacks its }; write {{ for a brace");
      result += Parser(text.substr(brace + 1, end - brace - 1), scope).Run();
      done = end + 1;
    }
    brace = text.find('{', done);
  }
  return result.append(text, done);
}

bool IsTrue(const std::string& value) {
  // Compares the spelling, so "0.0" counts as yes, whereas a computed zero is "0" and counts as
  // no.
  return !value.empty() && value != "0" && value != "false";
}

}  // namespace content
