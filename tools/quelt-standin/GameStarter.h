#pragma once

namespace standin {

// This process becomes the game, a program with its arguments, so whoever started it sees only that. Where
// players have no other game server, one of their own comes first: another process, which lives as long as
// the game. Call it before there are threads. Returns only if the game cannot be started.
void BecomeGame(char** game);

} // namespace standin
