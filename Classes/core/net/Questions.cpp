#include "core/net/Questions.h"

#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <algorithm>

using questions::Open;

namespace {

constexpr double longestPatience = 60; // then an answer isn't expected any more, either
std::vector<Open> open;                // in the order in which they were asked
Open answered;                         // while its answer is being heard

bool isUnderWay(uint16_t id)
{
    return std::ranges::any_of(
        open, [id](const Open& each) { return each->request.question.id == id && each->isSent; });
}

void send(const Open& question)
{
    question->isSent = true;
    question->sentAt = scheduler::realTime();
    if (question->request.send()) return;
    std::erase(open, question); // the box of the lost connection is to be pressed
    question->stopWaiting();
}

void sendNext()
{
    for (const Open& each : std::vector(open))
        if (!each->isSent && !isUnderWay(each->request.question.id)) send(each);
}

}

void OpenQuestion::stopWaiting()
{
    leadsTo.clear();
    if (!std::exchange(wheel, nullptr)) return;
    const Ref<Object> alive(asker.get());
    if (alive && givenUp) std::exchange(givenUp, nullptr)();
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
        question->wheel = ZR_Message::turnWheel();
        question->patienceEnds = scheduler::realTime() + std::min<double>(patience, longestPatience);
    }
    if (!question->isSent && !isUnderWay(request.question.id)) send(question);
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

void questions::afterAnswer(const Open& question, bool isRefused)
{
    answered = nullptr;
    if (question->isWaitedFor() && !isRefused)
        for (const auto& lead : std::exchange(question->leadsTo, {})) lead();
    question->wheel = nullptr;
    sendNext();
}

void questions::look()
{
    const double now = scheduler::realTime();
    for (const Open& each : std::vector(open)) {
        if (each->asker.expired()) each->wheel = nullptr;
        if (each->isWaitedFor() && now >= each->patienceEnds) {
            each->stopWaiting();
            if (!each->isSent) std::erase(open, each); // nobody wants it any more
        }
        if (each->isSent && now > each->sentAt + longestPatience) {
            logInfo("Nobody has answered {}", each->request.question.id);
            std::erase(open, each);
        }
    }
    sendNext();
}

void questions::forget()
{
    answered = nullptr;
    for (const Open& each : std::exchange(open, {})) each->stopWaiting();
}

OpenQuestion* questions::waitedFor(const Question& question)
{
    for (const Open& each : std::vector(open.rbegin(), open.rend()))
        if (each->request.question.id == question.id && each->isWaitedFor()) return each.get();
    return nullptr;
}

void questions::leadOn(const Question& question, std::function<void()> then)
{
    if (auto* asked = waitedFor(question)) asked->leadsTo.push_back(std::move(then));
}
