#include "tools/builder/Tables.h"

#include <openssl/evp.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>

#include "tables/TableConfig.h"
#include "tables/TableFile.h"

// The quickest of many rounds, since whatever else the machine does only ever adds time.
template <class Prepare, class Step>
static double Microseconds(Prepare prepare, Step step) {
  double best = 1e18;
  for (int round = 0; round < 300; ++round) {
    prepare();
    const auto start = std::chrono::steady_clock::now();
    step();
    const std::chrono::duration<double, std::micro> spent = std::chrono::steady_clock::now() - start;
    best = std::min(best, spent.count());
  }
  return best;
}

// Loading the game's own tables, beside what can't be done without: the digest of their bytes.
int main() {
  const std::string file = builder::BuildTables("content").bytes;
  if (file.empty()) return 1;
  std::optional<QuenmarkConfig::TableConfig> tables;
  const auto read = [&] {
    if (QuenmarkConfig::ReadTableFile(file, *tables) != QuenmarkConfig::TableFileCheck::Accepted) std::abort();
  };
  const auto hash = [&] {
    unsigned char result[EVP_MAX_MD_SIZE];
    if (!EVP_Digest(file.data(), file.size(), result, nullptr, EVP_md5(), nullptr)) std::abort();
  };
  const double load = Microseconds([&] { tables.emplace(); }, read);
  const double digest = Microseconds([] {}, hash);
  std::printf("tables.size %.0f kB\n", file.size() / 1000.0);
  std::printf("tables.load %.0f us\n", load);
  std::printf("tables.digest %.0f us\n", digest);
  std::printf("tables.ratio %.2f times\n", load / digest);
}
