#pragma once

// Layouts come in two shapes, for windows up to a ratio of 0.61 and for those of 2 : 3. How much taller a
// window between the two is than its layout; 0 for all others.
float GetExtraWindowHeight();
