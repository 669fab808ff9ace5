#pragma once

#include <string>
#include <string_view>

// Texts that other players or the server wrote travel as bytes, so that one broken character can't cost the whole
// message. This makes such a text valid, with U+FFFD in place of what is broken.
std::string RepairUtf8(std::string_view text);
