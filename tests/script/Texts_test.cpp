#include "support/ScriptTest.h"

namespace {

class TextScripts : public test::ScriptTest {};

TEST_F(TextScripts, CutAndWrap) {
    run(R"(
        assert(strIndexOf('李明', '明') == 3 and strIndexOf(nil, 'a') == -1)
        assert(cutDownText(2, 'abc'):value() == 'ab')
        assert(getStringLine('*2一二三', 2) == '*2一二_*2三')
        assert(LuaReCall:getSingleton():getszText() == '*2一二_*2三')
        assert(removeLegitimacyStr('*李明'):value() == '李明' and not checkCharIsLegitimacy('*'))
        assert(getMD5('abc'):value() == '900150983cd24fb0d6963f7d28e17f72')
        assert(VLMD5_getFileMd5('missing'):value() == '')
        assert(_LTParser('no such key') == 'no such key'))");
}

}  // namespace
