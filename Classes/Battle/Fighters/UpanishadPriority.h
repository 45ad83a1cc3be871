#pragma once

// The smallest priority is used first; 0 for an unknown skill.
int upanishadPriorityOf(unsigned skillId);

// Whether a pet uses the first of two upanishads before the second, by their skill ids. Unknown ones come
// first.
bool UpanishadPrioritySort(unsigned int first, unsigned int second);
