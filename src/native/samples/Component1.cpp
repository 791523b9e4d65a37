/*
 * Lists by name the members that the library can reach; the private text goes through its getter
 * and setter.
 */
#include "native/samples/Component1.h"

COMPONENT(Component1);

REACHED_BY_LIBRARY(Component1) {
    table.Member("_testInt", &Component1::_testInt);
    table.Member("_location", &Component1::_location);
    table.Member("_Y", &Component1::_Y);
    table.Member("_text", &Component1::_text);
    table.Member("_text2", &Component1::_text2);
    table.Property("_textProperty", &Component1::_textProperty, &Component1::set_textProperty);
}
