/*
 * Builds exhibits of the shop, the VIP window and a ten-card reward from layout files, with texts,
 * prices and pictures written in by hand. The shop openers fill a page with rows or cards and pass
 * it to shop, which sets it in the common frame under the chosen tab. tenCards works differently:
 * it puts its window on the running scene itself and steps the frames to a chosen moment, so it
 * returns null. The card table is a game view rather than a filled layout, and its entry requests
 * the card list for it.
 */
#include "Gallery.h"
#include "Sample.h"

#include "engine/Director.h"
#include "generals/ZR_CallGeneralMainView.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "items/widgets/Reward.h"
#include "ui/ZR_LayerCireCleChange.h"

namespace {

// The rows are finished nodes, so the row maker returns each as it is and ignores the index.
void fill(Sample& sample, const std::string& list, std::vector<Ref<Node>> rows)
{
    sample.list(list).show(std::move(rows), [](const Ref<Node>& row, int) { return row; });
}

// ---- The shop

Ref<Node> shop(const char* tab, const Ref<Node>& page)
{
    const auto all = make<Node>();
    Sample window("gui_main_shop_0");
    window.select(tab);
    window.text("m_pVip", "VIP 3"), window.text("m_pCoin", "128万"), window.text("m_pGold", "1350");
    window.badge("m_pNodeNum", "Num", "4");
    // tab is a C string; the string_view makes this compare the text, where a bare == would
    // compare two pointers.
    window["m_pNodeGer"].setVisible(std::string_view(tab) == "shop1");
    all->add(window.root());
    // The page becomes a sibling of the frame, added after it, so a page that needs centring must
    // set its own position, as cardTable does.
    all->add(page);
    return aboveCommands(all);
}

Ref<Node> goods(uint16_t item, const char* name, const char* text, const char* price, const char* left,
                const char* coin)
{
    Sample row("obj_item_shopunit");
    row.text("itemname", name), row.text("m_pDiscribe", text), row.text("money", price),
        row.text("canbuynum", left);
    row.picture("moneyicon", coin);
    row.arrange();
    row["PositionSign"].setContent(rewardIcon({RewardTempleteValue::Item, item, 1}));
    return row.root();
}

Ref<Node> forGold()
{
    Sample page("gui_main_shop_2");
    fill(page, "panel",
         {goods(612, "神兵符", "翻开一张将牌", "20", "余 5", "coin_gold.png"),
          goods(313, "赤兔马", "日行千里，夜走八百", "3000", "余 1", "coin_gold.png"),
          goods(702, "炊饼", "恢复体力10点", "30", "不限", "coin_gold.png"),
          goods(121, "青龙偃月刀", "重八十二斤，冷艳锯", "5000", "余 1", "coin_gold.png"),
          goods(601, "精铁", "强化兵器所用", "15", "不限", "coin_gold.png")});
    return shop("shop2", page.root());
}

Ref<Node> forPoints()
{
    Sample page("gui_main_shop_3");
    page.text("bonus", "8600");
    fill(page, "panel",
         {goods(313, "赤兔马", "日行千里，夜走八百", "6000", "余 1", "coin_points.png"),
          goods(601, "精铁", "强化兵器所用", "150", "余 20", "coin_points.png")});
    return shop("shop3", page.root());
}

Ref<Node> offer(const char* gold, const char* bonus, const char* price, bool first)
{
    Sample row("obj_pay_unit");
    row.text("gold", gold), row.text("bonus", bonus), row.text("rmb", "¥"), row.text("price", price);
    row["firstPay"].setVisible(first);
    return row.root();
}

Ref<Node> charging()
{
    Sample page("gui_main_shop_pay");
    // These figures hang together by hand: 600 of 1000 gives the bar 60 percent, and the 400 still
    // missing is the amount named for VIP4. Change one and the others must follow.
    page.text("m_pVipLevel", "VIP3"), page.text("m_pLabelProgress", "600/1000");
    page.text("m_pVipShowInfo", "再充值400元宝提升为VIP4");
    page.percent("m_pSpriteVip", 60);
    fill(page, "m_pContainer",
         {Sample("obj_pay_bonus").root(), offer("100元宝", "首次另赠100", "10", true),
          offer("300元宝", "首次另赠300", "30", true), offer("500元宝", "另赠60", "50", false),
          offer("1000元宝", "另赠150", "100", false), offer("3000元宝", "另赠600", "300", false)});
    return shop("shop4", page.root());
}

Ref<Node> vip()
{
    Sample window("gui_main_vip"), page("obj_vip_des");
    page.text("m_pLevel", "4"), page.text("m_pState", "再充值400元宝可拥有此特权");
    for (const char* gift : {"m_pEnergy", "m_pDiscovery", "m_pPvp", "m_pPlunder", "m_pCoin"})
        page.text(gift, "5");
    window.arrange();
    window["m_pVipContainer"].setContent(page.root());
    return inGame(window.root());
}

Ref<Node> boxes(int front)
{
    std::vector<Ref<Node>> cards;
    for (int i = 1; i <= 4; ++i) {
        Sample card("obj_buyger_unit0" + std::to_string(i));
        card.text("money1", i == 4 ? "280" : "100"), card.text("money12", i == 4 ? "2520" : "900");
        card.text("money_free1", "3"), card.text("money_1", "×2"), card.text("money_time", "02:10:33免费");
        card.hide({"moeny_free_node2"});
        if (i == 1) { // the next draw is free
            card.hide({"m_pPrice1", "money_time"});
            card["money_free"].setVisible(true);
        } else if (i == 4) { // cheaper for a while
            for (const char* part : {"m_pWordsLabel", "m_pCutTime", "m_pCutDes1", "m_pCutDes2"})
                card[part].setVisible(true);
            // Seven tenths of the full prices: 280 becomes 196 and 2800 becomes 1960. money1 and
            // money12 were given their usual values above, so this has to come after them.
            card.text("money1", "196"), card.text("money2", "280"), card.text("money12", "1960"),
                card.text("money10", "2800");
            card.text("m_pCutDes", "七折"), card.text("m_pCutTime", "优惠 01:20:33");
        }
        cards.push_back(card.root());
    }
    Sample page("gui_main_shop_4");
    page.arrange();
    // The card changer is given the size that scrollsize has at this moment, so any arranging of
    // the page has to be done by then.
    page["scrollsize"].add(make<ZR_LayerCireCleChange>(page["scrollsize"].size(), cards, front));
    return shop("shop5", page.root());
}

Ref<Node> cardTable()
{
    const auto page = make<ZR_CallGeneralMainView>(false);
    // Half of what is left beside a 290 by 294 box goes to each side: a design width of 640, for
    // instance, would give x = 175.
    page->setPosition((director::designSize().width - 290) / 2, (director::designSize().height - 294) / 2);
    return shop("shop1", page);
}

// Ten generals, so many seconds after they were called.
std::function<Ref<Node>()> tenCards(float seconds)
{
    // Only seconds is captured. tenCards itself runs while the table below is built, but nothing
    // touches the director until the exhibit is opened.
    return [seconds]() -> Ref<Node> {
        const auto window = std::make_shared<Sample>("gui_reward_ten");
        const struct {
            int type;
            const char* name;
            int star;
        } drawn[] = {{18, "张苞", 3}, {13, "黄月英", 3}, {8, "张飞", 4},  {46, "于禁", 3}, {52, "钟会", 3},
                     {87, "吕布", 5}, {3, "孙权", 4},    {22, "李严", 3}, {67, "甘宁", 4}, {78, "丁奉", 3}};
        for (int i = 0; i < 10; ++i) {
            const auto n = std::to_string(i);
            const auto& [type, name, star] = drawn[i];
            for (const char* card : {"card", "c"})
                window->picture(card + n, "card_" + std::to_string(type) + ".png");
            // The star count picks the frame: 3 gives ger10, 4 gives ger20 and 5 gives ger30.
            // m_pFlyOverCardColor gets its picture for each card but is shown only for five stars,
            // here just 吕布 at index 5.
            for (const char* frame : {"m_pFlyCardColor", "m_pFlyOverCardColor"})
                window->picture(frame + n, star == 5   ? "pic_index_ger30.png"
                                           : star == 4 ? "pic_index_ger20.png"
                                                       : "pic_index_ger10.png");
            window->text("name" + n, name);
            for (const char* light : {"m_pRare", "m_pFlyOverCardColor"})
                (*window)[light + n].setVisible(star == 5);
        }
        (*window)["m_pButOk"].setVisible(seconds > 4);
        const auto root = window->root();
        // The callback does nothing; its closure holds the shared_ptr, so the Sample outlives this
        // function for as long as root keeps the timer.
        root->every("keeps", 100, [window](float) {});
        director::runningScene()->add(root);
        window->play("open");
        // Steps of 0.05 s: 0 runs no frame at all, 1.6 runs about 32 frames and 5 about 100.
        for (float time = 0; time < seconds; time += 0.05f) director::frame(0.05f, false);
        if (seconds > 4) window->play("shine");
        // Past 4 seconds another 18 frames, 0.9 s, carry the shine along.
        for (int i = 0; i < 18 && seconds > 4; ++i) director::frame(0.05f, false);
        return nullptr;
    };
}

const Exhibits social{
    {"social shop boxes", [] { return boxes(3); }},
    {"social shop boxes green", [] { return boxes(0); }},
    {"social shop cards", cardTable, "lord12", [] { ZR_CallGeneralData::getInstance()->cs_card_get_list(); }},
    {"social shop gold", forGold},
    {"social shop points", forPoints},
    {"social shop pay", charging},
    {"social shop vip", vip},
    {"social ten flying", tenCards(0)},
    {"social ten turning", tenCards(1.6f)},
    {"social ten", tenCards(5)},
};

}
