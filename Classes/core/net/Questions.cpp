#include "core/net/Questions.h"

#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <algorithm>

// What the player does goes out one after the other, since each deed changes what the next one costs and does: it holds up
// the others until it is answered, or the server has answered something later. What is no deed waits for none.
//
// He waits for all together. When his patience ends, deeds that haven't gone out yet are dropped, and the rest is late: it
// is done all the same, and then takes with it what he has chosen meanwhile without knowing of it.

using questions::Open;

namespace {

std::vector<Open> open; // in the order in which they were asked
Open answered;          // while its answer is being heard

// In a tunnel nothing is lost, it only comes later: the server answers in order, beats as well as questions.
bool isPassedOver(const OpenQuestion& question)
{
    return question.isSent && question.sentAt < SocketClient::getInstance()->heartBit().answeredUntil();
}

bool isAnsweredAlike(const Question& one, const Question& other)
{
    return std::ranges::any_of(one.answers, [&other](int answer) { return other.isAnsweredBy(answer); });
}

// Of those that are answered alike one is under way at a time: nobody could tell whose answer has come.
bool isHeldUp(const Question& question)
{
    return std::ranges::any_of(open, [&question](const Open& each) {
        const Question& before = each->request.question;
        const bool isDeedBefore = question.isDeed && before.isDeed && !isPassedOver(*each);
        return each->isSent && (isDeedBefore || isAnsweredAlike(question, before));
    });
}

// Without a way to the server it is forgotten: the player presses the box of the lost connection, and all begins anew.
void send(const Open& question)
{
    question->isSent = question->request.send();
    question->sentAt = scheduler::realTime();
    if (question->isSent) return;
    std::erase(open, question);
    question->wheel = nullptr;
}

// What he has chosen, and the server doesn't know of yet.
bool isOnlyChosen(const OpenQuestion& question)
{
    return question.isWaitedFor() && !question.isSent && question.request.question.isDeed;
}

void drop(const Open& question)
{
    std::erase(open, question);
    question->stopWaiting();
}

}

void OpenQuestion::stopWaiting()
{
    leadsTo.clear();
    wheel = nullptr;
    const Ref<Object> alive(asker.get());
    if (const auto then = std::exchange(givenUp, nullptr); alive && then) then();
}

void ask(Object* asker, const Request& request, float patience, Heard answered, std::function<void()> givenUp)
{
    // Who waits is content with an answer that is on its way, unless he has left since; what only keeps a store true has
    // to be newer. What follows from a late answer keeps nobody waiting: he does something else by now.
    const bool waits = patience > 0 && !questions::isTooLate();
    const auto known = std::ranges::find_if(open, [&](const Open& each) {
        return each->request.frame() == request.frame() && (!each->isSent || (waits && !each->isOutdated));
    });
    const Open question = known != open.end() ? *known : std::make_shared<OpenQuestion>(request);
    if (known == open.end()) open.push_back(question);
    question->asker = asker;
    question->answered = std::move(answered);
    if (patience > 0) {
        question->givenUp = std::move(givenUp);
        question->patienceEnds = scheduler::realTime() + patience;
    }
    if (!question->isSent && !isHeldUp(request.question)) send(question);
    if (waits && std::ranges::count(open, question)) question->wheel = ZR_Message::turnWheel();
}

void questions::outdateLooks()
{
    for (const Open& each : open) each->isOutdated |= each->isSent && !each->request.question.isDeed;
}

Open questions::takeAnswered(int message)
{
    const auto found = std::ranges::find_if(open, [message](const Open& each) {
        return each->isSent && each->request.question.isAnsweredBy(message);
    });
    if (found == open.end()) return nullptr;
    answered = *found;
    open.erase(found);
    return answered;
}

bool questions::isTooLate() { return answered && answered->isLate(); }

void questions::afterAnswer(const Open& question, bool isRefusal)
{
    if (std::exchange(answered, nullptr) != question) return; // its connection has ended meanwhile
    if (question->isLate() && question->request.question.isDeed && !isRefusal)
        for (const Open& each : std::vector(open))
            if (isOnlyChosen(*each)) drop(each);
    if (question->isWaitedFor() && !isRefusal)
        for (const auto& lead : std::exchange(question->leadsTo, {})) lead();
    scheduler::after(0, [wheel = std::exchange(question->wheel, nullptr)] {}); // windows show the news first
}

void questions::look()
{
    constexpr double slowest = 60; // until then its answer may still come
    const double now = scheduler::realTime();
    const bool isPatient = std::ranges::any_of(
        open, [now](const Open& each) { return each->isWaitedFor() && now < each->patienceEnds; });
    for (const Open& each : std::vector(open)) {
        if (each->asker.expired()) each->wheel = nullptr;
        if (isPassedOver(*each) && now > each->sentAt + slowest) {
            logInfo("Nobody has answered {}", each->request.question.id);
            drop(each);
        } else if (each->isWaitedFor() && !isPatient) {
            isOnlyChosen(*each) ? drop(each) : each->stopWaiting();
        }
    }
    for (const Open& each : std::vector(open))
        if (!each->isSent && !isHeldUp(each->request.question)) send(each);
}

void questions::forget()
{
    answered = nullptr;
    for (const Open& each : std::exchange(open, {})) each->stopWaiting();
}

void questions::leadOn(const Question& question, std::function<void()> then)
{
    const auto asked = std::ranges::find_if(open.rbegin(), open.rend(), [&question](const Open& each) {
        return each->request.question.id == question.id && each->isWaitedFor();
    });
    if (asked != open.rend()) (*asked)->leadsTo.push_back(std::move(then));
}
