#include "core/net/Questions.h"

#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <algorithm>

using questions::Open;

namespace {

constexpr double longestPatience = 60;
std::vector<Open> open; // in the order in which they were asked
Open answered;          // while its answer is being heard

// Whatever is answered alike counts as the same: nobody could tell whose answer has come.
bool isAnsweredAlike(const Question& one, const Question& other)
{
    return std::ranges::any_of(one.answers, [&other](int answer) { return other.isAnsweredBy(answer); });
}

// One deed after the other: each changes what the next one costs and does.
bool isInTheWay(const Question& one, const Question& other)
{
    return isAnsweredAlike(one, other) || !(one.onlyLooks || other.onlyLooks);
}

bool isUnderWay(const Question& question)
{
    return std::ranges::any_of(open, [&question](const Open& each) {
        return each->isSent && isInTheWay(question, each->request.question);
    });
}

// In a tunnel nothing is lost, it only comes later. The server answers in order, beats as well as questions.
bool isLost(const OpenQuestion& question, double now)
{
    return question.isSent && now > question.sentAt + longestPatience &&
           question.sentAt < SocketClient::getInstance()->heartBit().answeredUntil();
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

void sendNext()
{
    for (const Open& each : std::vector(open))
        if (!each->isSent && !isUnderWay(each->request.question)) send(each);
}

}

void OpenQuestion::stopWaiting()
{
    isLate = true;
    leadsTo.clear();
    wheel = nullptr;
    const Ref<Object> alive(asker.get());
    if (const auto then = std::exchange(givenUp, nullptr); alive && then) then();
}

void ask(Object* asker, const Request& request, float patience, Heard answered, std::function<void()> givenUp)
{
    // Who waits is content with an answer that is on its way; what only keeps a store true has to be newer.
    const auto known = std::ranges::find_if(open, [&](const Open& each) {
        return each->request.frame() == request.frame() && (patience > 0 || !each->isSent);
    });
    const Open question = known != open.end() ? *known : std::make_shared<OpenQuestion>(request);
    if (known == open.end()) open.push_back(question);
    question->asker = asker;
    question->answered = std::move(answered);
    if (patience > 0) {
        question->givenUp = std::move(givenUp);
        question->patienceEnds = scheduler::realTime() + std::min<double>(patience, longestPatience);
    }
    if (!question->isSent && !isUnderWay(request.question)) send(question);
    if (patience > 0 && std::ranges::count(open, question)) question->wheel = ZR_Message::turnWheel();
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

bool questions::isTooLate() { return answered && answered->isGivenUp(); }

// He thought that nothing had come of the late one, and has chosen something else. Now what he saw then has changed.
static void dropOtherChoices(const Open& late)
{
    for (const Open& each : std::vector(open)) {
        if (each->isSent || !each->isWaitedFor() || each->request.question.onlyLooks) continue;
        if (!isInTheWay(each->request.question, late->request.question)) continue;
        std::erase(open, each);
        each->stopWaiting();
    }
}

void questions::afterAnswer(const Open& question, bool isRefused)
{
    answered = nullptr;
    if (question->isLate && !isRefused) dropOtherChoices(question);
    if (question->isWaitedFor() && !isRefused)
        for (const auto& lead : std::exchange(question->leadsTo, {})) lead();
    scheduler::after(0, [wheel = std::exchange(question->wheel, nullptr)] {}); // windows show the news first
    sendNext();
}

void questions::look()
{
    const double now = scheduler::realTime();
    for (const Open& each : std::vector(open)) {
        if (each->asker.expired()) each->wheel = nullptr;
        if (each->isWaitedFor() && now >= each->patienceEnds) {
            if (!each->isSent) std::erase(open, each); // nobody wants it any more
            each->stopWaiting();
        }
        if (isLost(*each, now)) {
            logInfo("Nobody has answered {}", each->request.question.id);
            std::erase(open, each);
            each->stopWaiting();
        }
    }
    sendNext();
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
