#pragma once

#include <functional>
#include <string_view>
#include <vector>

namespace engine {

struct TextLine {
  std::u32string_view text;
  float width = 0;
};

// The lines of a text: at line feeds and, when `maximumWidth` is above 0, wrapped between words. Korean,
// Japanese and Chinese words stay whole where that takes no more lines. A word that is longer than a line
// breaks anywhere. `even` lines are about equally long, so that no word is left alone on the last one. They
// hold until the next call.
const std::vector<TextLine>& BreakLines(std::string_view utf8, float maximumWidth,
                                        const std::function<float(char32_t)>& getAdvance, bool even = false);

}  // namespace engine
