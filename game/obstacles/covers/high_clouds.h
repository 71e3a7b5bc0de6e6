// How high clouds come onto the board of a running level: out of cloud jars that break. The highCloud target
// counts the clouds, and the jars that are still whole.
#pragma once

namespace game::HighClouds {

// Onto the free cells around that of a jar. Call it as soon as the jar's last life is gone: from then on the
// target counts what is coming.
void createHighCloud(int column, int row);

}  // namespace game::HighClouds
