#pragma once

#include <string>
#include <vector>

class Showing;

// What an impatient player does: he presses each button of the window twice, at once and as soon as the first answer
// lets him. All answers are late. Tells what goes out twice though he could only mean it once.
std::vector<std::string> pressTwice(Showing& showing);
