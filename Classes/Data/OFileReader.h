#pragma once

#include "vlengine/VLInputStream.h"

// Reads packed record files: lines of numbers and texts, packed into few bytes. Whoever reads one knows the
// fields of its lines, and reads each line to its end.
class OFileReader {
public:
    explicit OFileReader(const char* path);
    explicit OFileReader(std::span<const std::byte> bytes);

    int getLineCount() const { return lineCount_; }
    // Moves to the next line when this one is used up.
    bool hasMoreLine();
    // -1 at the end of the line.
    int readInt();
    // Empty at the end of the line. A number becomes its text.
    VLEngine::VLString readString();

private:
    void reset();
    int readInt(int firstByte);

    VLEngine::VLInputStream stream_;
    int lineCount_ = 0;
    int line_ = 0;
    int bytesLeft_ = 0;  // in the line
};
