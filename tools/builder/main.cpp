/*
 * Runs the build from the command line and returns 0 on success, 1 on an exception and 2 on wrong
 * usage.
 */
#include <iostream>

#include "tools/builder/Build.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: village-content SOURCE OUTPUT\n";
    return 2;
  }
  try {
    const builder::BuildResult result = builder::Build(arguments[1], arguments[2]);
    for (const std::string& archive : result.written) std::cout << "Packed " << archive << "\n";
    // Assets listed here don't make the run fail.
    for (const std::string& asset : result.missing) std::cout << "Not described: " << asset << "\n";
    return 0;
  } catch (const std::exception& fault) {
    std::cerr << fault.what() << "\n";
    return 1;
  }
}
