#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The page of an event as a list: first what it is about, then what it gives. A derived page fills it in one place:
//     void RebatePage::onResetWnd()
//     {
//         const auto* rebate = ZR_GiftMoneyManager::getInstance();
//         showEvent(rebate->name, {rebate->description, rebate->closeTime}, rebate->rebates, makeRow);
//     }
class ZR_LayerEventDetail : public ZR_LayerWindow
{
public:
    struct About {
        std::string description;
        uint32_t until = 0;   // by the server's clock; 0 is for ever
        std::string detail{}; // such as how far the player has come
    };

protected:
    ZR_LayerEventDetail();

    template <class Items, class Make>
    void showEvent(std::string_view name, const About& about, Items items, Make makeRow)
    {
        const int count = int(items.size());
        showRows(name, about, count, [items = std::move(items), makeRow](int index) -> Ref<Node> {
            return makeRow(items[size_t(index)], index);
        });
    }

private:
    void showRows(std::string_view name, const About& about, int count, List::MakeRow makeRow);

    Ref<Label> m_pEventName;
    Ref<List> m_pNodeScroller;
};

// What an event is about and how long it lasts, as high as a row that gives something.
class ZR_NodeActivityDescribe : public ZR_LayerWindow
{
public:
    explicit ZR_NodeActivityDescribe(const ZR_LayerEventDetail::About& about);
};
