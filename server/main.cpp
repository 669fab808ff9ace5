#include <iostream>
#include <map>
#include <sstream>
#include <string>

#include "protocol/ProtoBufConfigUtil.h"
#include "server/Server.h"
#include "server/files/Files.h"
#include "tables/TableConfig.h"
#include "tables/TableFile.h"

namespace {

constexpr char usage[] =
    "village-server --folder DIR --tables FILE [--content DIR] [--port N] [--seed N]\n"
    "\n"
    "Keeps players, certificates and the client's settings (client.json) in DIR, and runs until its input ends.\n"
    "Each line of input tells it something:\n"
    "  delay SECONDS           answer so much later\n"
    "  swallow REQUEST         never answer these, for example: swallow SetNickName\n"
    "  refuse REQUEST CODE     answer them with an error, for example: refuse SetNickName 22\n"
    "  answer REQUEST          answer them as usual again\n"
    "  push MESSAGE            send an empty one to all clients, for example: push NewDay\n"
    "  drop                    end all connections\n"
    "  content silent          never answer who wants to download something\n"
    "  content whole           send whole files where a part was asked for\n"
    "  content cut BYTES       end each transfer after so many bytes\n"
    "  content slow BYTES      send so many bytes a second\n"
    "  content well            send it as usual again\n";

uint16_t IdOf(const std::string& name) {
  static const std::map<std::string, ProtoBufType> ids = {
#define MESSAGE(number, name, type) {#name, ProtoBufType::name},
#include "protocol/MessageIds.inc"
#undef MESSAGE
  };
  const auto found = ids.find(name);
  if (found == ids.end()) throw std::invalid_argument("no such message: " + name);
  return static_cast<uint16_t>(found->second);
}

server::Fault ReadFault(std::istream& words) {
  std::string kind;
  server::Fault fault;
  words >> kind;
  if (kind == "silent") {
    fault.silent = true;
  } else if (kind == "whole") {
    fault.wholeFiles = true;
  } else if (kind == "cut") {
    words >> fault.cutAfter;
  } else if (kind == "slow") {
    words >> fault.bytesPerSecond;
  } else if (kind != "well") {
    throw std::invalid_argument("not understood: content " + kind);
  }
  return fault;
}

void Obey(server::Server& server, const std::string& line) {
  std::istringstream words(line);
  std::string command;
  std::string name;
  words >> command;
  if (command.empty()) return;
  if (command == "drop") return server.Drop();
  if (command == "content") return server.InjectFault(ReadFault(words));
  if (command == "delay") {
    double seconds = 0;
    words >> seconds;
    return server.Delay(seconds);
  }
  words >> name;
  const uint16_t id = IdOf(name);
  const auto type = static_cast<ProtoBufType>(id);
  int code = 0;
  if (command == "swallow") {
    server.Swallow(type);
  } else if (command == "refuse" && words >> code) {
    server.Refuse(type, static_cast<protoDef::errCode>(code));
  } else if (command == "answer") {
    server.AnswerAgain(type);
  } else if (command == "push") {
    server.Push(*ProtoBufConfigUtil::GetProtoBufByType(id, ""));
  } else {
    throw std::invalid_argument("not understood: " + line);
  }
}

int Run(const std::map<std::string, std::string>& options) {
  const auto option = [&](const char* name) {
    const auto found = options.find(name);
    return found == options.end() ? std::string() : found->second;
  };
  QuenmarkConfig::TableConfig tables;
  const std::string file = option("--tables");
  if (QuenmarkConfig::ReadTableFile(server::ReadFile(file), tables) != QuenmarkConfig::TableFileCheck::Accepted) {
    throw std::runtime_error(file + ": no table file of this version");
  }
  server::Options wanted;
  wanted.folder = option("--folder");
  wanted.content = option("--content");
  if (!option("--port").empty()) wanted.port = std::stoi(option("--port"));
  if (!option("--seed").empty()) wanted.seed = std::stoull(option("--seed"));
  server::Server server(tables, wanted);
  std::cout << server.ClientSettings().string() << std::endl;  // whoever started it waits for this line
  for (std::string line; std::getline(std::cin, line);) {
    try {
      Obey(server, line);
    } catch (const std::exception& error) {
      std::cerr << error.what() << std::endl;
    }
  }
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  std::map<std::string, std::string> options;
  for (int i = 1; i + 1 < count; i += 2) options[arguments[i]] = arguments[i + 1];
  if (!options.contains("--folder") || !options.contains("--tables")) {
    std::cerr << usage;
    return 2;
  }
  try {
    return Run(options);
  } catch (const std::exception& error) {
    std::cerr << "village-server: " << error.what() << std::endl;
    return 1;
  }
}
