#pragma once

#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"

#include <cstdint>
#include <vector>

// For lists of fields such as those in UIRecords.h: each field is as wide in the file as its C++ type. A list
// is its length in a byte, and then its items.

struct ReadField {
    VLEngine::VLInputStream& file;

    void operator()(const char* /*name*/, bool& value) const { value = file.readByte() != 0; }
    void operator()(const char*, std::uint8_t& value) const {
        value = static_cast<std::uint8_t>(file.readByte());
    }
    void operator()(const char*, std::int16_t& value) const {
        value = static_cast<std::int16_t>(file.readShort());
    }
    void operator()(const char*, std::int32_t& value) const { value = file.readInt(); }
    void operator()(const char*, VLEngine::VLString& value) const { value = file.readString(); }
    template <class T>
    void operator()(const char* name, std::vector<T>& list) const {
        list.resize(static_cast<std::size_t>(file.readByte()));
        for (T& item : list) (*this)(name, item);
    }
};

struct WriteField {
    VLEngine::VLOutputStream& file;

    void operator()(const char* /*name*/, bool value) const { file.writeByte(value ? 1 : 0); }
    void operator()(const char*, std::uint8_t value) const { file.writeByte(value); }
    void operator()(const char*, std::int16_t value) const { file.writeShort(value); }
    void operator()(const char*, std::int32_t value) const { file.writeInt(value); }
    void operator()(const char*, const VLEngine::VLString& value) const { file.writeString(value); }
    template <class T>
    void operator()(const char* name, const std::vector<T>& list) const {
        file.writeByte(static_cast<int>(list.size()));
        for (const T& item : list) (*this)(name, item);
    }
};
