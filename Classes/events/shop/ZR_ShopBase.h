#pragma once

#include "events/shop/data/ZR_ShopManager.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// A page of the market with goods in rows.
class ZR_ShopBase : public ZR_LayerWindow
{
public:
    void onResetWnd() override;

protected:
    explicit ZR_ShopBase(uint16_t entry); // of shop_setting.xml, which says what shop it is
    static uint16_t shopOf(uint16_t entry);
    virtual bool isShown(const ZR_ShopGoodsItem&) const { return true; }

private:
    const uint16_t m_shop;
    Ref<List> panel;
};

// What is sold for gold.
class ZR_ShopIngots : public ZR_ShopBase
{
public:
    ZR_ShopIngots() : ZR_ShopBase(1) { open("ccbfiles/gui_main_shop_2.ccbi"); }
};

// What is given for the points that spent gold has brought.
class ZR_ShopPoints : public ZR_ShopBase
{
public:
    ZR_ShopPoints();

    static int waiting(); // goods that he may still have

    void onResetWnd() override;

private:
    bool isShown(const ZR_ShopGoodsItem& goods) const override;
    static void askForPoints();

    Ref<Label> bonus;
};
