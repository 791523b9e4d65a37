/*
 * Two settings for the whole process that keep the software driver's code and freed memory in
 * place; neither is undone.
 */
#include "engine/render/gl/Driver.h"

#include <string>

#include <dlfcn.h>
#include <link.h>
#include <malloc.h>

void KeepDriversMemory() {
    // 64 MiB may lie free at the heap's end before it is given back.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

void KeepDriverLoaded() {
    void* library = dlopen("libEGL_mesa.so.0", RTLD_LAZY | RTLD_NODELETE);
    link_map* map = nullptr;
    if (!library || dlinfo(library, RTLD_DI_LINKMAP, &map) != 0) return;  // another driver
    const std::string path = map->l_name;
    // Sought beside the first library: /usr/lib/libEGL_mesa.so.0 leads to
    // /usr/lib/dri/swrast_dri.so.
    dlopen((path.substr(0, path.rfind('/')) + "/dri/swrast_dri.so").c_str(), RTLD_LAZY | RTLD_NODELETE);
}
