#pragma once

#include <initializer_list>

class Object;

/// Destroys what lies in a list, but for the samples that its entries are copies of.
void ClearList(const Object& list, std::initializer_list<const Object*> samples);
