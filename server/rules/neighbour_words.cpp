/*
 * Chooses what a neighbour writes, in the language that the call picks from four. Each public
 * function hands its own list to Say, which takes a sentence by the hour, the day and the
 * neighbour's number. No dice are used, so the same request within the same hour gets the same
 * words.
 */
#include "server/rules/neighbour_words.h"

#include <span>

namespace loopback {
namespace {

// One saying in four languages; the order of the fields is the order in which Say passes them on.
struct Sentence {
  const char *english, *korean, *japanese, *chinese;
};

constexpr Sentence kWithAWing[] = {
    {"Fly with it today!", "오늘 이걸로 날아 봐!", "今日はこれで飛んでね！", "今天就用它飞吧！"},
    {"I had one to spare.", "하나 남아서 보내.", "ひとつ余ったから、どうぞ。", "我多了一个，给你。"},
    {"For your next record!", "다음 신기록을 위해!", "次の新記録のために！", "祝你再破纪录！"},
    {"My spirits say hello.", "우리 정령들이 안부 전해 달래.", "うちの精霊たちがよろしくって。",
     "我的精灵们向你问好。"},
    {"See you above the clouds.", "구름 위에서 만나.", "雲の上で会おう。", "云上见。"},
    {"A goose lost it. Almost new!", "기러기가 떨어뜨렸어. 거의 새것!", "ガチョウの落としもの。ほぼ新品！",
     "大雁掉的，几乎全新！"},
    {"Good wind today. Coming?", "오늘 바람 좋은데, 올래?", "今日はいい風。いっしょに来る？",
     "今天风很好，来吗？"},
    {"One for you, one for me.", "너 하나, 나 하나.", "きみにひとつ、こっちにもひとつ。", "你一个，我一个。"},
};

constexpr Sentence kAfterPassing[] = {
    {"Catch me if you can!", "따라와 봐!", "追いついてみて！", "来追我呀！"},
    {"Your turn!", "이제 네 차례야!", "次はきみの番！", "轮到你了！"},
    {"I think the wind helped.", "바람이 도와준 것 같아.", "風が手伝ってくれたみたい。", "好像是风帮了忙。"},
    {"Did you see that?", "방금 봤어?", "今の、見てた？", "刚才看到了吗？"},
    {"Sorry! Well, not very.", "미안! 사실 별로 안 미안해.", "ごめんね！ちょっとだけ。",
     "抱歉！其实也没那么抱歉。"},
    {"My spirits are still dancing.", "우리 정령들이 아직도 춤추고 있어.", "うちの精霊たち、まだ踊ってるよ。",
     "我的精灵们还在跳舞呢。"},
};

constexpr Sentence kAsANewFriend[] = {
    {"Of course I'll fly with you!", "당연히 같이 날아야지!", "もちろんいっしょに飛ぶよ！",
     "当然要一起飞啦！"},
    {"I hoped you would ask!", "신청해 주길 기다렸어!", "さそってくれるのを待ってた！", "就等你开口了！"},
    {"Yes! Race you to the next cloud.", "좋아! 다음 구름까지 시합이다.", "いいよ！次の雲まで競争だ。",
     "好呀！看谁先到下一朵云。"},
    {"Gladly. I'll bring the tea.", "기꺼이. 차는 내가 챙길게.", "よろこんで。お茶は持っていくね。",
     "乐意之至，茶我来带。"},
};

constexpr Sentence kAfterALongTime[] = {
    {"We kept your cloud warm. Shall we fly?", "네 구름은 따뜻하게 데워 뒀어. 같이 날까?",
     "きみの雲、あたためておいたよ。いっしょに飛ばない？", "你的云我们一直暖着呢。一起飞吧？"},
    {"There you are! Your spirit asked for you every day.", "드디어 왔네! 네 정령이 매일 너를 찾았어.",
     "やっと来た！きみの精霊が毎日さがしてたよ。", "你终于来了！你的精灵天天都在找你。"},
    {"The sky was a bit too quiet without you.", "네가 없으니 하늘이 좀 조용했어.",
     "きみがいないと、空がちょっと静かすぎたよ。", "没有你，天空有点太安静了。"},
};

std::string Say(const Call& call, int neighbour, std::span<const Sentence> sentences) {
  const int now = call.game.clock.Now();
  // A day later the sum is 24 + 5 = 29 higher. That moves 5 places on in the list of eight, 5 in
  // that of six, 1 in that of four and 2 in that of three. The hours alone would add 24, which all
  // four lengths divide, and the sentence would repeat. A list of 29 would have the same trouble.
  const int mood = now / 3600 + now / Clock::kDay * 5;  // another one at the same hour of the next day
  // Neighbours with successive numbers get successive sentences; they repeat once there are more
  // of them than sentences. The remainder keeps the index inside the list, which must not be
  // empty.
  const Sentence& sentence = sentences[(mood + neighbour) % sentences.size()];
  return call.Say(sentence.english, sentence.korean, sentence.japanese, sentence.chinese);
}

}  // namespace

std::string SayWithAWing(const Call& call, int neighbour) {
  return Say(call, neighbour, kWithAWing);
}

std::string SayAfterPassing(const Call& call) {
  // No neighbour's number comes in here, so whoever passes the player within one hour says the
  // same.
  return Say(call, 0, kAfterPassing);
}

std::string SayAsANewFriend(const Call& call, int neighbour) {
  return Say(call, neighbour, kAsANewFriend);
}

std::string SayAfterALongTime(const Call& call) {
  return Say(call, 0, kAfterALongTime);
}

}  // namespace loopback
