#pragma once

#include <cstddef>
#include <string>

namespace VLEngine {

// What a widget class says of itself while the program runs. Each class keeps one record, `classVLButton` for
// VLButton; all records form one list. Scripts read and write them too.
//
// The base is the one that kind tests follow. It can differ from the C++ base: a VLTable is a VLDragNode to
// the compiler, but not to isKindOfClass().
struct VLRuntimeClass {
    VLRuntimeClass(const char* name, std::size_t size, VLRuntimeClass* base)
        : className(name), objectSize(static_cast<int>(size)), m_pBaseClass(base), m_pNextClass(pFirstClass) {
        pFirstClass = this;
    }
    VLRuntimeClass(const VLRuntimeClass&) = delete;
    VLRuntimeClass& operator=(const VLRuntimeClass&) = delete;

    std::string className;
    int objectSize;
    VLRuntimeClass* m_pBaseClass;
    VLRuntimeClass* m_pNextClass;

    static inline VLRuntimeClass* pFirstClass = nullptr;
};

}  // namespace VLEngine
