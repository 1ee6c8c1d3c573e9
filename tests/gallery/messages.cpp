/*
 * Shows the message boxes, the wheel, the toast and the text input. ZR_Message puts them on the
 * screen itself, so these functions return null instead of a page.
 */
#include "Gallery.h"

#include "ui/message/ZR_Message.h"

#include "engine/Scheduler.h"

static const Exhibits messages{
    {"message",
     [] {
         ZR_Message::box("提示", "背包已满，请先整理背包再来领取奖励。");
         return nullptr;
     }},
    {"long message",
     [] {
         std::string text;
         // Sixty times 18 characters makes 1080, far more than a usual message.
         for (int i = 0; i < 60; ++i) text += "背包已满，请先整理背包再来领取奖励。";
         ZR_Message::box("提示", text);
         return nullptr;
     }},
    {"question",
     [] {
         ZR_Message::box(
             {.title = "购买体力", .text = "花费50元宝购买20点体力？\n今日还可购买3次。", .no = "取消"});
         return nullptr;
     }},
    {"wheel",
     [] {
         // Static, so that the handle outlives this function. The scheduled call lets go of it
         // after a delay of 1.
         static ZR_Message::Wheel wheel;
         wheel = ZR_Message::turnWheel();
         scheduler::after(1, [] { wheel = nullptr; });
         return nullptr;
     }},
    {"toast",
     [] {
         ZR_Message::toast("获得银两12000，声望300");
         return nullptr;
     }},
    {"text-input box",
     [] {
         ZR_Message::edit("修改签名", "请输入签名", "确定", {});
         return nullptr;
     }},
};
