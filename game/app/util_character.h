#pragma once

#include <string>

#include "game/data/client_db.h"

// What a character says and does in the lobby, drawn from its lists in the game tables. An empty list, or an
// index outside it, gives an empty entry, with which nothing is played.
namespace Util {

using SeqEffect = ClientDb::CharacterSeqEffectData::SeqEffect;  // timeline and sound

const SeqEffect& GetCharacterRandomNormalSeqEffectData(int character);
const SeqEffect& GetCharacterSpecialSeqEffectData(int character, int index);  // from 1
const SeqEffect& GetCharacterRandomAdviceSeqEffectData(int character);
const std::string& GetCharacterRandomSelectedEffectId(int character);
const std::string& GetRandomAdviceDescData(int character);  // a caption id

}  // namespace Util
