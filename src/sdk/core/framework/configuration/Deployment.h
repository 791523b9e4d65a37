#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/system/JsonFwd.h"

/// Where the SDK's services are and what keys they share with it: the part "deployment" of the settings that
/// came with the program, `assets/JUXSDK/conf.json`. A text by its path there, such as "hosts.policies";
/// a missing one throws and names itself.
namespace JUX::Deployment {

std::string Text(std::string_view path);
std::vector<std::string> Texts(std::string_view path);
int Int(std::string_view path);

/// Host and port that "{service}" stands for in every text.
void SetLocalService(std::string hostAndPort);

/// Puts other values in place of those with the same names, until the next time.
void Override(const Json& changes);

}  // namespace JUX::Deployment
