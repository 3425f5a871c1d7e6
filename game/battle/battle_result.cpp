/*
 * Turns a battle's result into scrambled text and back: JSON, then XOR, then base64, and the
 * reverse on reading. Two tables of member pointers drive both directions, so a score or card
 * listed there is written and read alike. The text carries a version, and scores and cards younger
 * than it stay at their defaults. Rewards go through a data stream instead, where the kind decides
 * which numbers follow.
 */
#include "game/battle/battle_result.h"

#include "game/app/data_stream.h"
#include "game/app/util_crypto.h"
#include "game/app/util_json.h"

namespace {

constexpr int kVersion = 8;
constexpr int kOldestPlayType = 1;  // of results stored before they told it

// The scores in the order in which they are stored, each with the version that brought it.
struct Score {
  BattleScoreData BattleResult::*member;
  const char* name;
  int sinceVersion;
};
// Text of version 2, for example, yields phase5, phase10, phase15 and total, while phase20 needs
// version 6 and stays zero.
constexpr Score kScores[] = {
    {&BattleResult::phase5, "phase5", 1},       {&BattleResult::phase10, "phase10", 1},
    {&BattleResult::phase15, "phase15", 2},     {&BattleResult::phase20, "phase20", 6},
    {&BattleResult::phase1005, "phase1005", 3}, {&BattleResult::phase1010, "phase1010", 3},
    {&BattleResult::phase1015, "phase1015", 3}, {&BattleResult::phase1020, "phase1020", 6},
    {&BattleResult::total, "total", 1},
};

struct CardNames {
  BattleResult::Card BattleResult::*member;
  const char *no, *grade;
};
constexpr CardNames kCards[] = {
    {&BattleResult::card1, "card1_no", "card1_grade"},
    {&BattleResult::card2, "card2_no", "card2_grade"},
    {&BattleResult::card3, "card3_no", "card3_grade"},
};

}  // namespace

void BattleResult::WriteTo(std::string& text) const {
  rapidjson::Document document(rapidjson::kObjectType);
  auto& allocator = document.GetAllocator();
  // StringRef keeps only the pointer, so a name must outlive the document. The literals used here
  // do.
  auto add = [&](const char* name, auto value) {
    document.AddMember(rapidjson::StringRef(name), value, allocator);
  };
  // Copies the value into the document's allocator, because the score texts below die at the end
  // of their loop pass.
  auto addText = [&](const char* name, const std::string& value) {
    document.AddMember(rapidjson::StringRef(name), rapidjson::Value(value.c_str(), value.size(), allocator),
                       allocator);
  };
  add("version", kVersion);
  add("is_raid", is_raid);
  add("perfect_game_combination_no", perfect_game_combination_no);
  add("play_battle_type", play_battle_type);
  add("boss_sv_no", boss_sv_no);
  add("gold", gold);
  for (const Score& score : kScores) {
    std::string json;
    (this->*score.member).WriteTo(json);
    addText(score.name, json);
  }
  addText("quest_progress_update", quest_progress_update);
  add("use_random_card", use_random_card);
  for (const CardNames& card : kCards) {
    add(card.no, (this->*card.member).no);
    add(card.grade, (this->*card.member).grade);
  }
  add("stage_grade", stage_grade);
  text = base64_encode(Util::XOROperation(Util::ToPrettyJson(document)));
}

// Starts from a fresh result, since a score skipped for its version would otherwise keep what this
// object held before.
void BattleResult::ReadFrom(const std::string& text) {
  *this = BattleResult();
  const std::string json = Util::XOROperation(base64_decode(text));
  rapidjson::Document document;
  Util::ParseJson(json, document);
  const int version = Util::GetJsonInt(document, "version", 1);
  auto read = [&](const char* name, int sinceVersion, int otherwise = 0) {
    return version >= sinceVersion ? Util::GetJsonInt(document, name) : otherwise;
  };

  is_raid = Util::GetJsonBool(document, "is_raid");
  perfect_game_combination_no = read("perfect_game_combination_no", 3);
  play_battle_type = read("play_battle_type", 5, kOldestPlayType);
  boss_sv_no = read("boss_sv_no", 1);
  gold = read("gold", 1);
  for (const Score& score : kScores) {
    if (version >= score.sinceVersion) {
      (this->*score.member).ReadFrom(Util::GetJsonString(document, score.name));
    }
  }
  quest_progress_update = Util::GetJsonString(document, "quest_progress_update");
  use_random_card = version >= 7 && Util::GetJsonBool(document, "use_random_card");
  for (const CardNames& card : kCards) this->*card.member = {read(card.no, 7), read(card.grade, 7)};
  stage_grade = read("stage_grade", 8);
}

// Kinds 0 and 1 take three numbers, kind 2 takes two, and other kinds only themselves.
// LoadFromStream has the same conditions, so both must change together.
void BattleResultReward::WriteToStream(DataStream* stream) const {
  stream->Write(kind);
  if (kind >= 0 && kind <= 2) stream->Write(value1);
  if (kind == 0 || kind == 1) stream->Write(value2);
}

// The kind is read first because it decides what follows. A value that its kind doesn't carry
// keeps what it held before.
void BattleResultReward::LoadFromStream(DataStream* stream) {
  stream->Read(kind);
  if (kind >= 0 && kind <= 2) stream->Read(value1);
  if (kind == 0 || kind == 1) stream->Read(value2);
}
