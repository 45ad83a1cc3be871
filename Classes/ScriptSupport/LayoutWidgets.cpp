/*
 * Finds widgets in trees built from layout files and changes them through the engine's setters.
 * Each function that takes a root looks its widget up with findWidget, which turns a null root
 * into a null result. Most then choose the engine call by the widget's class, so a wrong path or
 * class simply leaves no call to make.
 */
#include "ScriptSupport/LayoutWidgets.h"

#include "DesignUnits.h"
#include "ScriptSupport/UICreater.h"
#include "ScriptSupport/UIEditorParser.h"
#include "UI/Build.h"
#include "VLEdit.h"
#include "VLTextBox.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

VLNode* loadLayout(int folder, int file) {
    return UIEditorParser::getSingleton()->getUIWithFile(folder, file);
}

bool removeSentLayout(int folder, int file) {
    const std::string name = layoutName(folder, file);
    const auto isIn = [&](const VLString& parent) { return VLFile::isFileExists((parent + name).c_str()); };
    // The game's own copy can lie in either of two places, and one is enough. A layout known only
    // from a server's package fails this test, so the package isn't touched. The result matters to
    // loadLayoutAs, which loads again after true and would repeat without end if true came back
    // with nothing removed.
    const bool isGamesOwn = isIn(VLPath::getResourcePath()) || isIn(VLPath::getPackagedPath());
    return isGamesOwn && VLPath::removePackageOf(name.c_str());
}

VLNode* findWidget(VLNode* root, const char* path) {
    return root ? UIEditorParser::getSingleton()->getNodeByID(path, root) : nullptr;
}

void setText(VLNode* root, const char* path, const VLString& text) {
    VLNode* widget = findWidget(root, path);
    // A cast of null gives null, so a missing widget falls through all three tests.
    if (auto* label = dynamic_cast<VLLabel*>(widget)) label->setText(text.c_str());
    if (auto* box = dynamic_cast<VLTextBox*>(widget)) box->setText(text.c_str());
    if (auto* edit = dynamic_cast<VLEdit*>(widget)) edit->setContentText(text.c_str());
}

void setImage(VLNode* root, const char* path, const char* image) {
    const char* file = uiImagePath(image);
    if (!file) return;
    VLNode* widget = findWidget(root, path);
    if (auto* picture = dynamic_cast<VLImage*>(widget)) picture->setImage(file);
    if (auto* button = dynamic_cast<VLButton*>(widget)) button->setBackgroundImage(file);
}

void setVisible(VLNode* root, const char* path, bool visible) {
    setShown(findWidget(root, path), visible);
}

void setFrame(VLNode* root, const char* path, const engine::Rect& frame) {
    VLNode* widget = findWidget(root, path);
    setNodePostion(widget, frame.origin);
    setNodeContentSize(widget, frame.size);
}

void onClick(VLNode* root, const char* path, const engine::Callback<VLButton*>& clicked) {
    if (auto* button = findWidget<VLButton>(root, path)) button->setSelectorOnButtonClicked(clicked);
}
