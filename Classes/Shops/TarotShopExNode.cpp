/*
 * Shows the goods of an exchange shop and lets the player buy them. Each request goes out through
 * ask(), which first makes this panel the receiver of the shop's messages. The replies arrive in
 * processShopExCmd(), which either fills the list with a row for each article or renews the
 * balance. idShop_ is sent with the requests and replaced by the number in the goods reply, so a
 * purchase names the shop that the server has shown.
 */
#include "Shops/TarotShopExNode.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Icons.h"
#include "UI/Messages.h"
#include "UI/Panels.h"
#include "UI/ParsedNode.h"
#include "VLListBox.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

constexpr int kLayout = 2029;
constexpr int kRowLayout = 2901;
constexpr const char* kGoodsPanel = "20";
constexpr const char* kGoodsList = "20-30";
constexpr const char* kBalance = "33";
constexpr std::size_t kMaxTipBytes = 254;
// By the panel's kind. For other kinds, the server's reply names the shop.
constexpr std::int32_t kShopIds[] = {405, 505};

}  // namespace

bool TarotShopExNode::init(int kind) {
    VLNode* root = VLDragNode::init() ? loadLayout(kLayout, kLayout) : nullptr;
    if (!root) return false;
    setPanelFrame(root, EnumFrameTypeRound);
    addChild(root);
    setContentSize(root->getContentSize());
    root_ = root;
    // Kind 1 gives shop 505. A negative kind, or 2 and above, gives 0, which stays until
    // showGoods() takes the number from the reply.
    idShop_ = kind >= 0 && kind < std::ssize(kShopIds) ? kShopIds[kind] : 0;
    return true;
}

void TarotShopExNode::onEnter() {
    VLDragNode::onEnter();
    ask(makeMessage(ExchangeShopCommand::Goods, idShop_));
}

// Two panels can be on the stage at once. The reply goes to the one that has asked last.
void TarotShopExNode::ask(const VLDataTransStream& message) {
    // The registration comes before the request, so that a receiver is in place when the reply
    // arrives.
    VLMessageCenter::getSingleton()->registCommand(_MSG_EXCHANGE_SHOP,
                                                   {this, &TarotShopExNode::processShopExCmd});
    request(message);
}

void TarotShopExNode::onExit() {
    // Undoes what ask() has registered, for this panel only; another panel that has asked since
    // keeps its own registration.
    if (VLMessageCenter::hasSingleton()) VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
    VLDragNode::onExit();
}

void TarotShopExNode::processShopExCmd(VLDataTransStream& message) {
    endWaiting();
    // The command stands at the front of the message, so it has to be read before the record that
    // follows it.
    const auto command = static_cast<ExchangeShopCommand>(message.readUShort());
    if (command == ExchangeShopCommand::Goods) {
        // A record that can't be read is dropped, and the panel stays as it was.
        if (const auto shop = readRecord<ExchangeGoodsList>(message)) showGoods(*shop);
    } else if (std::uint32_t balance = 0;
               command == ExchangeShopCommand::Balance && readFields(message, balance)) {
        setText(root_.get(), kBalance, balance);
    }
}

void TarotShopExNode::showGoods(const ExchangeGoodsList& shop) {
    setText(root_.get(), kBalance, VLString(languageText("str2049")) + shop.balance);
    setPanelFrame(findWidget(root_.get(), kGoodsPanel), EnumFrameTypeRound);
    idShop_ = shop.idShop;
    const engine::Ref<VLListBox> list = findWidget<VLListBox>(root_.get(), kGoodsList);
    if (!list) return;
    for (const st_ExtraGood& goods : shop.goods) list->addItem(makeRow(goods));
}

VLNode* TarotShopExNode::makeRow(const st_ExtraGood& goods) {
    VLNode* row = loadLayout(kLayout, kRowLayout);
    stretchHorizontally(findWidget(row, "10808"), 1.7F);
    if (auto* icon = findWidget<VLButton>(row, "1")) {
        setItemBtnTitle(static_cast<int>(goods.idItemType), icon);
        // The tip is kept in the button as bytes, cut with a limit of 254, until onClickTip()
        // reads it back.
        icon->setScriptContent(std::as_bytes(std::span(cutText(goods.szTip, kMaxTipBytes))));
        icon->setSelectorOnButtonClicked({this, &TarotShopExNode::onClickTip});
    }
    if (VLNode* placeholder = findWidget(row, "2")) {
        // The placeholder only marks the place: it is hidden, and the description is put at its
        // position.
        placeholder->setIsVisible(false);
        addWidget(row, getItemTextNode(goods.szDescription.c_str()),
                  {.position = getNodePostion(placeholder)});
    }
    setText(row, "3", VLString(languageText("str2007")) + goods.dwPrice + languageText("str2008"));
    if (auto* buy = findWidget<VLButton>(row, "4")) {
        // The tag carries the number of the article to onClickBuy(), which is given nothing but
        // the button.
        buy->setTag(static_cast<int>(goods.idGoods));
        buy->setSelectorOnButtonClicked({this, &TarotShopExNode::onClickBuy});
    }
    return row;
}

void TarotShopExNode::onClickTip(VLNode* icon) {
    // The bytes come with a length rather than a closing zero. The copy into a string adds the
    // zero that the C string for showTipLua() needs.
    const auto bytes = icon->getScriptContent();
    if (!bytes.empty())
        showTipLua(std::string(reinterpret_cast<const char*>(bytes.data()), bytes.size()).c_str());
}

void TarotShopExNode::onClickBuy(VLNode* button) {
    ask(makeMessage(ExchangeShopCommand::Buy,
                    ExchangePurchase{.idShop = idShop_, .idGoods = button->getTag()}));
}
