/*
 * Gives the update's windows their size, place, text box and numbered buttons. A subclass calls
 * initDialog before it adds the rest, and gets each tap through its own onClickReturn.
 */
#include "Update/UpdateDialog.h"

#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "VLTextBox.h"

using namespace VLEngine;

bool UpdateDialog::initDialog(engine::Size size) {
    if (!TipWindow::init()) return false;
    setNodeContentSize(this, size);
    centerOnScreen(this);
    setOutSpaceClose(false);
    return true;
}

void UpdateDialog::addToCurScene() {
    if (VLNode* ui = runningUINode()) ui->addChild(this);
}

void UpdateDialog::addTextBox(engine::Size size, engine::Point center) {
    textBox_ = getBoxWithWidthHeight(static_cast<int>(size.width), static_cast<int>(size.height));
    textBox_->setScrollHorizontal(false);
    addWidget(this, textBox_, {.position = center});
}

void UpdateDialog::addChoice(VLButton* button, const char* captions, int number, float x) {
    // The number is an index into the split captions and must be below their count: of "Yes_No", 1
    // gives "No".
    button->setTitle(VLString(captions).split("_")[number].c_str(), getDefaultFontName(), getFontSize(15));
    button->setSelectorOnButtonClicked({this, &UpdateDialog::onClickReturn});
    addWidget(this, button, {.position = {x, 10}, .anchor = kLowerLeft, .tag = number});
}
