#pragma once

#include "engine/Scenario.h"

#include <vector>

struct Options;

// The battles of the mission that is asked for, one for each game. Throws when there is no such mission.
std::vector<QueltServerCore::Scenario> Battles(const Options& options, QueltServerCore::IXmlLoader& loader);
