#pragma once

#include <cstdint>
#include <string>

class AutoRawImage;

/// Where the pictures of things lie. Empty, and a line in the log, for what the tables don't know.
namespace ProductIcons {

/// By full key; 0 and below are the currencies.
std::string AddressOfItem(std::int32_t itemID);
/// Of what a row of `ProductList` makes.
std::string AddressOfProduct(std::int32_t produceID);
void SetupProduceIcon(std::int32_t produceID, AutoRawImage& image);

}  // namespace ProductIcons
