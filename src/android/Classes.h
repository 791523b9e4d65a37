#pragma once

#include <vector>

#include "android/Java.h"

// The stand-ins, one file for each group.
namespace Java {

std::vector<Class> LogClasses();
std::vector<Class> DeviceClasses();
std::vector<Class> ConfigurationClasses();
std::vector<Class> SignInClasses();
std::vector<Class> EventClasses();
std::vector<Class> ServiceClasses();

}  // namespace Java
