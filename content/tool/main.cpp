// Makes the game's resource folder from the sources under content/; see content/README.md.
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <iostream>
#include <set>
#include <sstream>
#include <thread>

#include "content/tool/catalogue.h"
#include "content/tool/contact_sheet.h"
#include "content/tool/problem.h"

namespace content {
namespace {

namespace fs = std::filesystem;

// FNV-1a in 64 bits. The seed lets hashes be chained: Hash(b, Hash(a)) equals the hash of a and b
// joined.
uint64_t Hash(const std::string& text, uint64_t seed = 14695981039346656037u) {
  for (unsigned char byte : text) seed = (seed ^ byte) * 1099511628211u;
  return seed;
}

// Changes when any source does.
uint64_t SourceState(const fs::path& root) {
  // The running program counts as a source, so a newly built tool doesn't take the short way out
  // in Run.
  std::vector<std::string> files{fs::read_symlink("/proc/self/exe")};
  for (const auto& entry : fs::recursive_directory_iterator(root)) files.push_back(entry.path());
  // Directory iteration has no fixed order, and the chained hash depends on order.
  std::sort(files.begin(), files.end());
  uint64_t state = Hash("");
  for (const std::string& file : files) {
    struct stat info {};
    if (stat(file.c_str(), &info) == 0) {
      // Size and time of change stand for the content, which isn't read here. A file that can't be
      // examined is left out.
      state = Hash(file + " " + std::to_string(info.st_size) + " " + std::to_string(info.st_mtim.tv_sec) +
                       " " + std::to_string(info.st_mtim.tv_nsec),
                   state);
    }
  }
  return state;
}

// What the last run made: the state of its sources, and each file with the hash of its recipe.
struct Memory {
  uint64_t state = 0;
  std::map<std::string, uint64_t> files;

  // A missing file leaves state 0 and no entries, so everything is made. The hash comes first on a
  // line and the rest is the path, which may therefore hold spaces.
  void Read(const fs::path& path) {
    std::ifstream in(path);
    in >> state;
    std::string file;
    for (uint64_t hash = 0; in >> hash && std::getline(in >> std::ws, file);) files[file] = hash;
  }
  void Write(const fs::path& path) const {
    std::ofstream out(path);
    out << state << "\n";
    for (const auto& [file, hash] : files) out << hash << " " << file << "\n";
  }
};

// Makes what has changed since the last run and removes what is no longer described. The memory is
// kept beside the output folder, as its name plus ".made", and not inside it.
class Build {
 public:
  Build(const fs::path& root, const fs::path& out)
      : root_(root), out_(out), memoryPath_(out.string() + ".made") {}

  bool Run() {
    Memory last;
    last.Read(memoryPath_);
    Memory now;
    now.state = SourceState(root_);
    const bool complete = std::all_of(last.files.begin(), last.files.end(),
                                      [&](const auto& file) { return fs::exists(out_ / file.first); });
    // The quick way out needs both unchanged sources and the presence of every file made before;
    // deleting one output is enough to start a full look.
    if (last.state == now.state && complete) return true;

    Sources sources(root_);
    Catalogue catalogue(sources);
    catalogue.Read();
    std::vector<std::string> problems = catalogue.Problems();
    // A picture in this version of the tool is another picture.
    const uint64_t tool = Hash(ToolSources());

    std::atomic<size_t> next = 0, made = 0;
    std::mutex mutex;
    const auto& products = catalogue.Products();
    auto work = [&] {
      // The shared counter hands each index to one worker, so no product is made twice in a run.
      for (size_t i = next++; i < products.size(); i = next++) {
        const Product& product = products[i];
        try {
          const uint64_t hash = Hash(product.recipe(), tool);
          // A product is skipped only if each of its files exists and was made with this very
          // hash; one missing file makes the whole product anew.
          const bool fresh =
              std::all_of(product.files.begin(), product.files.end(), [&](const std::string& file) {
                auto old = last.files.find(file);
                return old != last.files.end() && old->second == hash && fs::exists(out_ / file);
              });
          if (!fresh) {
            for (const std::string& file : product.files) fs::create_directories((out_ / file).parent_path());
            product.make(out_);
            ++made;
          }
          // The workers share now and problems, so both are changed under the mutex. The slow
          // making stays outside it.
          std::lock_guard lock(mutex);
          for (const std::string& file : product.files) now.files[file] = hash;
        } catch (const std::exception& problem) {
          const std::string what = problem.what();
          std::lock_guard lock(mutex);
          // A message that begins with content/ already tells its place; others get that of the
          // product.
          problems.push_back(what.starts_with("content/") ? what : product.place + ": " + what);
        }
        if (isatty(1) && i % 20 == 0) {
          std::printf("\rContent: %zu of %zu ", i, products.size());
          std::fflush(stdout);
        }
      }
    };
    std::vector<std::jthread> threads;
    // hardware_concurrency may return 0 when the number is unknown, hence at least one.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
      threads.emplace_back(work);
    // Destroying a jthread joins it. Only after this may now and problems be read without the
    // lock.
    threads.clear();

    // The files of a product that failed are not in now either, so their earlier versions go as
    // well.
    for (const auto& [file, hash] : last.files) {
      if (!now.files.contains(file)) fs::remove(out_ / file);
    }
    // In the order of finding: what can't be read comes before the names that are missed because of it.
    std::set<std::string> told;
    for (const std::string& problem : problems) {
      if (told.insert(problem).second) std::cerr << problem << "\n";
    }
    if (!problems.empty()) now.state = 0;  // look again next time
    // Written after problems too: the hashes of what succeeded keep those products from being made
    // again next time.
    now.Write(memoryPath_);
    std::printf("%sContent: %zu of %zu made anew\n", isatty(1) ? "\r" : "", made.load(), products.size());
    return problems.empty();
  }

 private:
  // The text of this code is the seed of every recipe's hash, so a change in one of these files
  // makes all products anew. Code that affects the outputs without showing in a recipe belongs in
  // the list.
  std::string ToolSources() const {
    std::string text;
    for (const char* file :
         {"drawing.h", "drawing.cpp", "atlas.cpp", "bitmap_font.cpp", "../../engine/draw/image.cpp"}) {
      text += ReadTextFile(root_ / "tool" / file);
    }
    return text;
  }

  fs::path root_, out_, memoryPath_;
};

// Returns 0 for success, 1 when the build had problems and 2 for wrong usage. The mode --shapes is
// the contact sheet with one flag more.
int Main(const std::vector<std::string>& arguments) {
  const bool shapes = !arguments.empty() && arguments[0] == "--shapes";
  const bool sheet = shapes || (!arguments.empty() && arguments[0] == "--sheet");
  if (arguments.size() >= 2 && !sheet) return Build(arguments[0], arguments[1]).Run() ? 0 : 1;
  if (arguments.size() >= 3) {
    WriteContactSheet(arguments[1], arguments[2], arguments.size() > 3 ? arguments[3] : "", shapes);
    return 0;
  }
  std::cerr << "content_build SOURCES FOLDER         makes the resource folder\n"
               "content_build --sheet FOLDER PNG [WORD]  shows the pictures whose path has WORD, with their "
               "paths\n"
               "content_build --shapes FOLDER PNG [WORD] shows them as small black shapes\n";
  return 2;
}

}  // namespace
}  // namespace content

int main(int argc, char** argv) {
  try {
    // The braces build the argument list without the program's own name. What is thrown outside
    // the workers, such as by reading the catalogue, ends below with 1.
    return content::Main({argv + 1, argv + argc});
  } catch (const std::exception& problem) {
    std::cerr << problem.what() << "\n";
    return 1;
  }
}
