#pragma once

// Hands the connection and the systems what they call in features.
void FillNeeds();
