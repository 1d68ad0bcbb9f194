#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"

#include <memory>
#include <utility>
#include <vector>

// Creates a configuration library without a sheet: Library<LanguageInfo>({{LanguageId("en"), "English"}}).
template <class Info>
ConfigLibrary<Info> Library(std::vector<Info> infos) {
    typename ConfigLibrary<Info>::Items items;
    for (Info& info : infos) items.push_back(std::make_shared<const Info>(std::move(info)));
    return ConfigLibrary<Info>(std::move(items));
}
