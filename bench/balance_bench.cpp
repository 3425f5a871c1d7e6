// How hard the game is: a bot flies real battles, as fast as the machine can.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

#include "bench/balance/figures.h"
#include "bench/balance/squadron.h"
#include "bench/bench.h"

namespace {

// Turns the command line into flights and prints what their records say. Choice gathers the
// options around one FlightPlan and notes whether any of them describes a battle; main then either
// flies that one plan or the whole curve. Both ways go through FlyAll, which gives one list of
// records per plan in the order of the plans, so a position in kCurve is also a position in the
// results. The one plan is only printed, while the curve is also held against limits with
// bench::Check.
constexpr const char* kHelp = R"(balance_bench [OPTIONS]

Without options it measures the game's whole curve: 400 flights in eight processes.
With any of these it flies one kind of battle and tells each of its phases:
  --after "a week"                somebody of the curve, with his deck and friend ("a day"); what follows
                                  changes him
  --bot newcomer|regular|master   reacts after 0.45, 0.3 or 0.15 s;
        blind                     gives way to nothing, so he shows how much comes at the ship
  --attack PERCENT                of the deck
  --grade 1..6                    of its spirits
  --friend PERCENT                his attack, 0 for nobody
  --hire NO                       his spirit, a row of "card" (4)
  --pilot NO                      a row of "character" (1)
  --phase NO                      where the battle begins (1); or one of
  --episode 1|2, --insane 1|2, --stage 1..20, --today 1..15, --giant 1..3
  --phases COUNT                  so many, then it ends (until he falls)
  --tireless                      the gauge never runs dry, so every phase is reached; tells what is unfair
and with these how:
  --flights COUNT (10)   --seed NO (1): that of the first flight   --jobs PROCESSES (2)
)";

// Where the battles begin whose phases are counted by something else.
struct Start {
  // The battle begins at first + step * the number given. "--episode 1" gives -999 + 1000 = 1,
  // "--insane 1" gives 2001 and "--stage 3" gives 5030.
  const char* option;
  int first, step;
};
constexpr Start kStarts[] = {{"--phase", 0, 1},     {"--episode", -999, 1000}, {"--insane", 1001, 1000},
                             {"--stage", 5000, 10}, {"--today", 4000, 10},     {"--giant", 7000, 10}};

// How far somebody shall come, one phase more or less.
struct Station {
  const char* after;
  Crew crew;  // the best that he has by then
  // Both are goals. The phase is checked in PrintCurve, the seconds are only printed beside the
  // measured ones.
  int phase, seconds;
};
// MeasureGame makes its plans in this order and PrintCurve finds the results by the same index.
const Station kCurve[] = {
    {"the first flight", {BotKind::Find("newcomer"), 113, {1, 1, 1}, 113, 1}, 4, 90},
    {"an hour", {BotKind::Find("newcomer"), 160, {2, 2, 2}, 160, 2}, 6, 120},
    {"a day", {BotKind::Find("regular"), 177, {2, 2, 4}, 270, 4}, 8, 150},
    {"a week", {BotKind::Find("regular"), 242, {3, 4, 4}, 270, 4}, 12, 240},
    {"two weeks", {BotKind::Find("master"), 305, {4, 4, 4}, 270, 4}, 16, 300},
    {"a month", {BotKind::Find("master"), 374, {4, 4, 4}, 270, 4}, 20, 390},
};

// Compares the whole text and gives nullptr for an unknown one. The calls with a fixed text use
// the result unchecked, so "a day", "a week" and "two weeks" must stay in kCurve.
const Station* FindStation(const std::string& after) {
  const auto* found = std::ranges::find(kCurve, after, &Station::after);
  return found == std::end(kCurve) ? nullptr : found;
}

struct Choice {
  FlightPlan plan = {FindStation("a day")->crew};
  // Set by every option except --flights, --seed and --jobs; it decides between the one plan and
  // the whole curve.
  bool isOwnPlan = false;
  int flights = 10, seed = 1, jobs = 2;

  bool Read(int argc, char** argv);
  bool Take(const std::string& option, const char* value);
};

// Tries one option with its value against each group in turn and returns false if nobody knows it
// or the value is refused. Text without a number counts as 0.
bool Choice::Take(const std::string& option, const char* value) {
  const int number = std::atoi(value);
  // Returns whether the name fits, not whether the number is good, so a chain of || stops at the
  // first match.
  const auto set = [&](const char* name, int& target) {
    if (option == name) target = number;
    return option == name;
  };
  // These leave isOwnPlan alone: "--flights 5" by itself still flies the whole curve. A count of 0
  // or less is refused.
  if (set("--flights", flights) || set("--seed", seed) || set("--jobs", jobs)) return number > 0;
  isOwnPlan = true;
  for (const Start& start : kStarts) {
    if (option != start.option) continue;
    plan.phase = start.first + start.step * number;
    return true;
  }
  if (option == "--bot") return (plan.crew.bot = BotKind::Find(value)) != nullptr;
  // The comma fills the grades of the whole deck and then reports success.
  if (option == "--grade") return plan.crew.grades.fill(number), true;
  if (option == "--after") {
    const Station* station = FindStation(value);
    // Replaces the whole crew, so the order of the options matters: --attack 200 holds when it
    // comes after --after "a week", but before it the 242 of that station wins.
    if (station) plan.crew = station->crew;
    return station != nullptr;
  }
  return set("--attack", plan.crew.attack) || set("--friend", plan.crew.friendAttack) ||
         set("--hire", plan.friendCard) || set("--pilot", plan.pilot) || set("--phases", plan.phases);
}

// Walks the words in pairs of option and value; only --tireless stands alone. A last word without
// a value makes it fail, and main then shows the help.
bool Choice::Read(int argc, char** argv) {
  for (int i = 1; i < argc; ++i) {
    if (std::strcmp(argv[i], "--tireless") == 0) {
      plan.isTireless = isOwnPlan = true;
    } else if (i + 1 == argc || !Take(argv[i], argv[i + 1])) {
      return false;
    } else {
      // Steps over the value just taken; the loop itself steps over the option.
      ++i;
    }
  }
  // A gauge that never runs dry would not end the flight, so it gets a limit. This waits until all
  // options are read, so --phases may come before or after --tireless.
  if (plan.isTireless && plan.phases == 0) plan.phases = 20;
  return true;
}

double GetSeconds(const FlightRecord& flight) {
  double sum = 0;
  for (const PhaseRecord& phase : flight) sum += phase.seconds;
  return sum;
}

struct Medians {
  double phase, seconds;
};
// The phase of a flight is that of its last record, so each flight needs at least one. The two
// medians are taken apart and may belong to different flights: 4 after 90 s, 6 after 80 s and 5
// after 200 s give phase 5 and 90 s.
Medians GetMedians(const std::vector<FlightRecord>& flights) {
  std::vector<double> phases, seconds;
  for (const FlightRecord& flight : flights) {
    phases.push_back(flight.back().phase);
    seconds.push_back(GetSeconds(flight));
  }
  return {GetMedian(phases), GetMedian(seconds)};
}

void MeasureOnePlan(const Choice& choice) {
  // One plan goes in, so the first list is the only one. It is copied, since the whole result is
  // gone after this line.
  const auto flights = FlyAll({choice.plan}, choice.flights, choice.seed, choice.jobs).front();
  const std::vector<PhaseFigures> phases = SumUp(flights);
  Print(phases);
  // Only a tireless flight sees its phases whatever happens, so only there are the faults told.
  if (choice.plan.isTireless) {
    for (const auto& faults : {FindLeaps(phases), FindOverused(phases)}) {
      for (const std::string& fault : faults) std::printf("  %s\n", fault.c_str());
    }
  }
  const Medians medians = GetMedians(flights);
  std::printf("ends in phase %.0f after %.0f s\n", medians.phase, medians.seconds);
}

// Needs the lists of the stations at the front, in the order of kCurve; further lists behind them
// are ignored here.
void PrintCurve(const std::vector<std::vector<FlightRecord>>& flights) {
  std::puts("\nafter             bot       attack   falls in phase     flight");
  for (size_t i = 0; i < std::size(kCurve); ++i) {
    const Station& station = kCurve[i];
    const Medians medians = GetMedians(flights[i]);
    std::printf("%-16s  %-8s  %4d %%  %5.1f, goal %2d  %4.0f s, goal %3d s\n", station.after,
                station.crew.bot->name, station.crew.attack, medians.phase, station.phase, medians.seconds,
                station.seconds);
  }
  std::puts("");
  for (size_t i = 0; i < std::size(kCurve); ++i) {
    const std::string what = std::string("phases beside the goal after ") + kCurve[i].after;
    // One phase beside the goal still passes: with goal 8 a median of 7 or 9 is fine, 6.5 is 1.5
    // away and over.
    bench::Check(what.c_str(), std::abs(GetMedians(flights[i]).phase - kCurve[i].phase), 1);
  }
}

// The limit is 0, so a single fault makes the program fail.
void CheckFairness(const char* what, const std::vector<std::string>& faults) {
  for (const std::string& fault : faults) std::printf("  %s\n", fault.c_str());
  bench::Check(what, static_cast<double>(faults.size()), 0);
}

// Everybody of the curve, and two who see all phases, however hard.
void MeasureGame(const Choice& choice) {
  std::vector<FlightPlan> plans;
  // The six stations come first, at 0 to 5. The two tireless plans follow at 6 and 7, and the code
  // below finds them by these places.
  for (const Station& station : kCurve) plans.push_back({station.crew});
  for (const auto& [after, phases] : {std::pair("a week", 20), {"two weeks", 10}}) {
    plans.push_back({.crew = FindStation(after)->crew, .phases = phases, .isTireless = true});
  }
  const auto flights = FlyAll(plans, choice.flights, choice.seed, choice.jobs);

  // The list right behind the stations: the tireless player after a week, with his 20 phases.
  const std::vector<PhaseFigures> phases = SumUp(flights[std::size(kCurve)]);
  std::puts("A player after a week, if his time never ran out");
  Print(phases);
  PrintCurve(flights);
  CheckFairness("phases that rise too fast", FindLeaps(phases));
  std::vector<FlightRecord> all;  // a land is for everybody who comes there
  for (const auto& records : flights) all.insert(all.end(), records.begin(), records.end());
  CheckFairness("attacks that hit too often", FindOverused(SumUp(all)));
  // The last plan, the tireless one after two weeks, which ends after ten phases.
  CheckFairness("of the first ten, phases that hurt everybody", FindImpassable(SumUp(flights.back())));
}

}  // namespace

int main(int argc, char** argv) {
  // SDL then plays into nothing. It must be set before the sound is opened, and processes started
  // later inherit it.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Choice choice;
  // Fifty flights for each of the eight plans make the 400 of the help. With any option the
  // defaults of Choice hold instead, 10 flights in 2 processes.
  if (argc == 1) choice.flights = 50, choice.jobs = 8;
  if (!choice.Read(argc, argv)) {
    std::fputs(kHelp, stderr);
    // Differs from the 1 of bench::Finish, so a caller can tell wrong options from a figure over
    // its limit.
    return 2;
  }
  if (choice.isOwnPlan) {
    MeasureOnePlan(choice);
  } else {
    MeasureGame(choice);
  }
  return bench::Finish();
}
