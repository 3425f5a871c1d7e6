/*
 * Picks entries from a character's lists, at random or by index, and returns references instead of
 * copies.
 */
#include "game/app/util_character.h"

#include <cstdlib>

namespace Util {
namespace {

template <class T>
const T& GetEntry(const std::vector<T>& list, size_t index) {
  // Static, because callers receive a reference that must outlive the call.
  static const T nothing;
  return index < list.size() ? list[index] : nothing;
}

template <class T>
const T& GetRandomEntry(const std::vector<T>& list) {
  // The check for an empty list keeps the remainder from dividing by zero; index 0 then falls
  // outside the list.
  return GetEntry(list, list.empty() ? 0 : lrand48() % list.size());
}

}  // namespace

const SeqEffect& GetCharacterRandomNormalSeqEffectData(int character) {
  return GetRandomEntry(ClientDb::GetCharacterSeqEffectData(character).normal);
}

const SeqEffect& GetCharacterSpecialSeqEffectData(int character, int index) {
  // Index 1 reads element 0. Index 0 wraps to the largest size_t, which the bounds check turns
  // into the empty entry.
  return GetEntry(ClientDb::GetCharacterSeqEffectData(character).special, static_cast<size_t>(index) - 1);
}

const SeqEffect& GetCharacterRandomAdviceSeqEffectData(int character) {
  return GetRandomEntry(ClientDb::GetCharacterSeqEffectData(character).advice);
}

const std::string& GetCharacterRandomSelectedEffectId(int character) {
  return GetRandomEntry(ClientDb::GetCharacterSeqEffectData(character).selected);
}

const std::string& GetRandomAdviceDescData(int character) {
  return GetRandomEntry(ClientDb::GetAdviceData(character));
}

}  // namespace Util
