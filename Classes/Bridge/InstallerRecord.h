#pragma once

// A downloaded installer of a newer client. The file "ver" counts how often its installation was tried.

// Asks the shell to delete the installer when it is another client's by now, or was tried too often.
void delApk();
// Counts one more try and asks the shell to install it.
void upDateApk();
