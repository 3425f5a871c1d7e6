// What the network costs beyond the libraries that do the work: a message to the game server, and 200 MB of
// packs.
#include <openssl/evp.h>
#include <rapidjson/document.h>
#include <rapidjson/prettywriter.h>
#include <zip.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "game/app/config.h"
#include "game/net/patch/patch_manager.h"
#include "game/net/server/server_protocol.h"
#include "server/crypto.h"
#include "server/server.h"
#include "tests/support/temporary_folder.h"

namespace {

// Sets the game's message and patching code against the same jobs done with bare libraries and
// command line tools. Messages are encrypted, decrypted and parsed in memory, with no connection.
// For the packs, eight archives are generated, served by a loopback server, and fetched and
// unpacked first by curl and unzip, then by PatchManager. PatchManager, Config, Director and the
// folders are global, so they are set up before Patch runs.
constexpr int kPacks = 8;
constexpr size_t kPackSize = 25'000'000;

volatile size_t sink = 0;  // keeps the results from being optimised away

// -- Messages

std::string MakeReply() {
  std::string rows;
  for (int i = 1; i <= 400; ++i) {
    // Every row but the first begins with a comma, giving "1":[1,6,...],"2":[2,6,...] with 15
    // numbers in each.
    rows += (i == 1 ? "\"" : ",\"") + std::to_string(i) + "\":[" + std::to_string(i) +
            ",6,1,250,1,2,0,0,0,3,3,0,0,0,0]";
  }
  return R"({"status":"0","user_sync_array":[{"user_id":"1001","sync_array":[{"st":{"tn":"tbl_card","ra":{)" +
         rows + "}}}]}]}";
}

// The same bytes with nothing around the libraries
size_t SendAndReadPlainly(const loopback::crypto::SessionKey& key, const ServerSession::Params& params,
                          const std::string& answer) {
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(json);
  writer.StartObject();
  for (const auto& [name, value] : params) {
    writer.Key(name.c_str());
    writer.String(value.c_str());
  }
  writer.EndObject();
  std::string request = loopback::crypto::ToBase64(loopback::crypto::Encrypt(key, json.GetString()));
  rapidjson::Document document;
  // The answer was made with this same key, so the optional results are used directly. Parse
  // copies the strings into the document, which may therefore outlive the decrypted text.
  document.Parse(loopback::crypto::Decrypt(key, *loopback::crypto::FromBase64(answer))->c_str());
  // The result depends on both halves of the work, and the caller adds it to the sink, so neither
  // half can be dropped as unused.
  return request.size() + document.MemberCount();
}

void MeasureMessages() {
  loopback::crypto::SessionKey key = {std::string(32, 'k'), std::string(16, 'i')};
  ServerSession session;
  // The session gets the same key and vector in hex, so both sides decode the very same answer.
  session.Set("session", loopback::crypto::ToHex(key.key), loopback::crypto::ToHex(key.iv));
  const std::string answer = loopback::crypto::ToBase64(loopback::crypto::Encrypt(key, MakeReply()));
  // The long last value gives the request some weight: encoding it handles more than 2,000
  // characters instead of a few short fields.
  ServerSession::Params params = {{"install_id", "b6f9b2f0"},
                                  {"request_idx", "17"},
                                  {"session_id", "A"},
                                  {"user_id", "1001"},
                                  {"quest_progress_update", std::string(2000, 'q')}};

  const auto plain = [&] { sink = sink + SendAndReadPlainly(key, params, answer); };
  const auto game = [&] {
    std::string request = session.EncodeRequest(params, LanguageOption::kEnglish);
    rapidjson::Document document;
    document.Parse(session.DecodeReply(answer)->c_str());
    sink = sink + request.size() + document.MemberCount();
  };
  bench::Check("a request and its reply, against OpenSSL and RapidJSON alone", bench::Compare(game, plain),
               1.25);
}

// -- Packs

void MakePacks(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  // The fixed seed gives the same bytes in every run. Random bytes hardly compress, so each
  // archive stays near 25 MB and the eight together near 200 MB.
  std::mt19937 random(1);
  std::string content(kPackSize, '\0');
  for (size_t i = 0; i + 4 <= content.size(); i += 4) {
    unsigned number = random();
    std::copy_n(reinterpret_cast<const char*>(&number), 4, content.begin() + static_cast<long>(i));
  }
  std::string links;
  for (int no = 1; no <= kPacks; ++no) {
    std::string name = "Pack" + std::to_string(no);
    zipFile pack = zipOpen((folder / (name + "-1-1.pak")).c_str(), APPEND_STATUS_CREATE);
    // The entry's name begins with a slash, which is why unzip ends with a warning in
    // MeasureTools.
    zipOpenNewFileInZip(pack, "/data.bin", nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 1);
    zipWriteInFileInZip(pack, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(pack);
    zipClose(pack, nullptr);
    links += "<link path='" + name + "' minor_ver='1' type='folder_release'/>";
  }
  std::ofstream(folder / "resource_config.xml") << "<root major_ver='1'>" << links << "</root>";
}

double MeasureTools(const std::string& address, const std::string& folder) {
  std::filesystem::create_directories(folder);
  return bench::Measure(
      [&] {
        for (int no = 1; no <= kPacks; ++no) {
          std::string pack = "Pack" + std::to_string(no);
          std::string command = "cd " + folder + " && curl -sf -o " + pack + ".pak " + address + "/packs/" +
                                pack + "-1-1.pak && unzip -qo " + pack + ".pak -d " + pack + " 2>/dev/null";
          // The status holds the exit code in its upper byte: code 1 arrives as 256 and passes,
          // code 2 as 512 and aborts. An HTTP error makes curl exit with 22, so it aborts too.
          if (std::system(command.c_str()) > 256) std::abort();  // 1: it strips the leading slash and says so
        }
      },
      1);
}

// Runs frames until the result callback has been called. The callback writes to a local variable
// by reference, so the function must not return before that.
void Patch() {
  bool done = false;
  // Says yes to the download as soon as the manager asks, in place of a player.
  auto onState = [](FileUpdateState state) {
    if (state == FileUpdateState::kWaitingForConsent) PatchManager::Get().TryMultiUpdateResourceFile();
  };
  PatchManager::Get().TryUpdateResourceFile(onState, nullptr, nullptr, nullptr,
                                            [&](ResourceUpdateResultType) { done = true; });
  while (!done) {
    engine::Director::Get().Frame(1 / 60.f);
    // Leaves the processor to other threads for a moment, so that the loop does not spin while
    // they work.
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

// The most memory since the last reset, in MB
double PeakMemory() {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);) {
    // The kernel gives this value in kilobytes. The label has six characters and atof skips the
    // blanks after it, so "VmHWM: 20480 kB" becomes 20. Without such a line the result is 0.
    if (line.starts_with("VmHWM:")) return std::atof(line.c_str() + 6) / 1024;
  }
  return 0;
}

void MeasurePatching() {
  const TemporaryFolder temporary;
  const std::string& folder = temporary.GetPath();
  MakePacks(folder + "packs");
  // This list names no packs while the server's names eight, so there is something to fetch.
  std::ofstream(folder + "resource_config_original.xml") << "<root major_ver='1'/>";
  std::filesystem::create_directories(folder + "writable");
  engine::SetResourceFolder(folder);
  engine::SetWritableFolder(folder + "writable/");
  engine::SetPrivateFolder(folder);
  engine::SetUseResourcePacks(true);
  engine::Director::Get().SetFrameSize(640, 960);

  loopback::Options options;
  options.packs = folder + "packs";
  loopback::Server server(options);
  server.Start();
  Config::Get().resource_config_url = server.GetAddress() + "/resource_config.xml";

  double tools = MeasureTools(server.GetAddress(), folder + "tools");
  // Writing 5 sets the process's peak back to what it uses now, so the value read next is the
  // starting point for Patch. The stream is a temporary and closes at the end of the statement, so
  // the write is done before that reading.
  std::ofstream("/proc/self/clear_refs") << "5";
  double memory = PeakMemory();
  double game = bench::Measure(Patch, 1);
  bench::Check("200 MB of packs, against curl and unzip", game / tools, 1.25);
  // The limit is far below the 25 MB of a single pack, so holding even one of them whole in memory
  // would exceed it.
  bench::Check("memory that they take, MB", PeakMemory() - memory, 6);
}

}  // namespace

int main() {
  MeasureMessages();
  MeasurePatching();
  return bench::Finish();
}
