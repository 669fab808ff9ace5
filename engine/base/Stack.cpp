#include <backtrace.h>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string>

#include "engine/base/Log.h"

namespace engine {

namespace {

struct CallStack {
  std::array<void*, 32> calls;
  int first;  // the caller of the function that captured it
  int count;

  void Capture(void* caller) {
    count = backtrace(calls.data(), static_cast<int>(calls.size()));
    first = static_cast<int>(std::find(calls.begin(), calls.begin() + count, caller) - calls.begin());
  }
};

thread_local CallStack lastThrow;

std::string Demangle(const char* name) {
  const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
  return plain ? plain.get() : name;
}

void IgnoreError(void*, const char*, int) {}

// The function's name, and its file and line where the build has debug information.
std::string DescribeCall(uintptr_t address) {
  static backtrace_state* const symbols = backtrace_create_state(nullptr, 1, IgnoreError, nullptr);
  std::string text;
  const auto addName = [](void* to, uintptr_t, const char* name, uintptr_t, uintptr_t) {
    if (name) *static_cast<std::string*>(to) = Demangle(name);
  };
  const auto addPlace = [](void* to, uintptr_t, const char* file, int line, const char*) {
    if (!file) return 0;
    const char* slash = std::strrchr(file, '/');
    *static_cast<std::string*>(to) += std::string(" at ") + (slash ? slash + 1 : file) + ":" + std::to_string(line);
    return 1;
  };
  backtrace_syminfo(symbols, address, addName, IgnoreError, &text);
  if (!text.empty()) backtrace_pcinfo(symbols, address, addPlace, IgnoreError, &text);
  return text;
}

// Leaves out the standard library's wrappers.
std::string Describe(const CallStack& stack) {
  std::string text;
  for (int i = stack.first; i < stack.count; ++i) {
    const std::string call = DescribeCall(reinterpret_cast<uintptr_t>(stack.calls[i]) - 1);  // the call, not the return
    if (call.empty() || call.find("std::__invoke") != std::string::npos || call.starts_with("std::_Function_handler") ||
        call.starts_with("std::function<")) {
      continue;
    }
    if (!text.empty()) text += '\n';
    text += call;
  }
  return text;
}

}  // namespace

std::string StackText() {
  CallStack stack;
  stack.Capture(__builtin_return_address(0));
  return Describe(stack);
}

std::string ThrowStackText() { return Describe(lastThrow); }

}  // namespace engine

// Every `throw` calls this function of the C++ runtime, also those within libraries. Ours notes the stack, which is
// gone by the time of the catch, and hands on to the runtime's.
extern "C" void __cxxabiv1::__cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*)) {
  static const auto next = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  engine::lastThrow.Capture(__builtin_return_address(0));
  next(exception, type, destroy);
  std::abort();
}
