/*
 * Adds windows to the running scene under one shared tag, details above ordinary ones; without a
 * scene nothing is shown.
 */
#include "ui/Over.h"

#include "ui/Hail.h"

#include "engine/Director.h"

static void show(const Ref<ZR_LayerWindow>& window, int z)
{
    if (Scene* scene = director::runningScene()) scene->add(window, z, overTag);
}

void showOver(const Ref<ZR_LayerWindow>& window) { show(window, 3); }
void showDetails(const Ref<ZR_LayerWindow>& window) { show(window, isHailing() ? hailZ + 1 : 4); }
