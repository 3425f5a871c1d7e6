/*
 * Runs the game server as a child process joined by two pipes. Start forks, then waits for the
 * line that names the port and makes the URL from it. The pipe to the child's input stays open
 * until the destructor closes it to end the server.
 */
#include "host/loopback_server.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <vector>

namespace host {
namespace {

std::vector<std::string> GetCommand(const Options& options) {
  std::vector<std::string> command = {
      GetProgramFolder() + "vantor_server", "--with-stdin", "--content", options.resourceFolder, "--players",
      options.runFolder + "/players.json"};
  if (options.collector) command.push_back("--collector");
  if (options.tutorial) command.push_back("--tutorial");
  if (options.news) command.push_back("--news");
  if (options.clock) {
    command.insert(command.end(), {"--seed", "1", "--clock"});
    command.push_back(std::to_string(*options.clock));
  }
  return command;
}

}  // namespace

std::unique_ptr<LoopbackServer> LoopbackServer::Start(const Options& options) {
  std::vector<std::string> command = GetCommand(options);
  std::vector<char*> arguments;
  for (std::string& word : command) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int input[2], output[2];
  // Close-on-exec keeps these ends out of the new program, except for the copies that dup2 makes;
  // a leftover writing end would keep its input from ever closing.
  if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) return nullptr;
  std::unique_ptr<LoopbackServer> server(new LoopbackServer);
  server->process_ = fork();
  if (server->process_ == 0) {
    dup2(input[0], STDIN_FILENO);
    dup2(output[1], STDOUT_FILENO);
    execv(arguments[0], arguments.data());
    _exit(127);
  }
  close(input[0]);
  // If this end stayed open here, a child that dies early would leave the read below waiting for
  // ever.
  close(output[1]);
  server->input_ = input[1];

  int port = 0;
  std::unique_ptr<FILE, int (*)(FILE*)> lines(fdopen(output[0], "r"), std::fclose);
  if (std::fscanf(lines.get(), "port %d", &port) != 1) {
    std::fprintf(stderr, "The game server did not start\n");
    return nullptr;
  }
  server->url_ = "http://127.0.0.1:" + std::to_string(port);
  return server;
}

LoopbackServer::~LoopbackServer() {
  // Must come before waitpid, since the server runs until its input closes.
  close(input_);
  if (process_ > 0) waitpid(process_, nullptr, 0);
}

}  // namespace host
