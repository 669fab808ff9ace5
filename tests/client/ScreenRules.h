#pragma once

#include <map>
#include <string>

// What on the present screen breaks the rules of content/Common/README.md: letters under 24, a placeholder left in a
// text, texts that the screen's edge cuts, and buttons that are under 88, stick out of the canvas or lie beneath
// something else. What lies behind the mask of a pop-up doesn't count, nor what can be scrolled into view.
//
// The key is the node's path with the rule, the value what was measured.
std::map<std::string, std::string> FindScreenFaults();
