/*
 * Spreads many flights over several processes and collects their records by plan. Each child runs
 * its own Arena and writes its records as text into its own folder; the parent waits for all of
 * them and then reads the files. Write, ReadPhase and Read share one format, so they must change
 * together.
 */
#include "bench/balance/squadron.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iostream>

#include "engine/storage/files.h"
#include "tests/support/temporary_folder.h"

namespace {

void Write(std::ostream& out, size_t plan, const FlightRecord& record) {
  out << "flight " << plan << ' ' << record.size() << '\n';
  for (const PhaseRecord& phase : record) {
    out << phase.phase << ' ' << phase.seconds << ' ' << phase.points << ' ' << phase.gold << ' '
        << phase.groups << ' ' << phase.powerUps << ' ' << phase.timeLeft << ' ' << phase.isDone << ' '
        << phase.hits.size() << '\n';
    // The count comes first because a name may contain spaces and takes the rest of the line.
    for (const auto& [name, count] : phase.hits) out << count << ' ' << name << '\n';
  }
}

PhaseRecord ReadPhase(std::istream& in) {
  PhaseRecord phase;
  size_t names = 0;
  in >> phase.phase >> phase.seconds >> phase.points >> phase.gold >> phase.groups >> phase.powerUps >>
      phase.timeLeft >> phase.isDone >> names;
  for (int count; names > 0 && in >> count; --names) {
    std::string name;
    // Skips the space after the count, which would otherwise become part of the name.
    std::getline(in >> std::ws, name);
    phase.hits[name] = count;
  }
  return phase;
}

void Read(std::istream& in, std::vector<std::vector<FlightRecord>>& records) {
  std::string word;
  // Ends at the end of the file, or where a header can't be read. A file that isn't there adds
  // nothing.
  for (size_t plan, phases; in >> word >> plan >> phases;) {
    FlightRecord& record = records[plan].emplace_back();
    for (; phases > 0; --phases) record.push_back(ReadPhase(in));
  }
}

}  // namespace

std::vector<std::vector<FlightRecord>> FlyAll(const std::vector<FlightPlan>& plans, int flights,
                                              int firstSeed, int processes) {
  const TemporaryFolder folder;
  const auto getFolder = [&](int process) { return folder.GetPath() + std::to_string(process) + "/"; };
  for (int process = 0; process < processes; ++process) {
    // The parent goes on to start the next child; a child does the work below and never leaves
    // this block.
    if (fork() != 0) continue;
    std::filesystem::create_directory(getFolder(process));
    engine::SetPrivateFolder(getFolder(process));
    std::ofstream out(getFolder(process) + "records");
    Arena arena;
    const int all = flights * static_cast<int>(plans.size());
    // With 3 processes, process 1 flies 1, 4, 7 and so on.
    for (int flight = process; flight < all; flight += processes) {
      const size_t plan = flight % plans.size();
      // All plans fly with the same seeds, so they can be compared: with 2 plans, flight 5 is plan
      // 1 with firstSeed + 2.
      Write(out, plan, arena.Fly(plans[plan], firstSeed + flight / static_cast<int>(plans.size())));
    }
    out.close();
    // Runs no destructors, so the folder is left to the parent, and the file has to be closed by
    // hand before.
    _exit(0);
  }
  for (int status; wait(&status) > 0;) {
    if (status != 0) std::cerr << "A process broke down while it flew (" << status << ")\n";
  }
  std::vector<std::vector<FlightRecord>> records(plans.size());
  // Within a plan the records are in the order of processes, not of seeds.
  for (int process = 0; process < processes; ++process) {
    std::ifstream in(getFolder(process) + "records");
    Read(in, records);
  }
  return records;
}
