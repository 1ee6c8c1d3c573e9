#include "ui/Over.h"

#include "engine/Director.h"

static constexpr int overZ = 3, detailsZ = 4;

void showOver(const Ref<ZR_LayerWindow>& window)
{
    if (Scene* scene = director::runningScene()) scene->add(window, overZ);
}

void showDetails(const Ref<ZR_LayerWindow>& window)
{
    if (Scene* scene = director::runningScene()) scene->add(window, detailsZ, detailsTag);
}
