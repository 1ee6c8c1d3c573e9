#pragma once

class Showing;

// What every window bears, or the gallery crashes: a server that talks nonsense, a player who taps wherever he can, a
// lost connection, and the way out in the middle of it all. What he asks is answered late.
void storm(Showing& showing);
