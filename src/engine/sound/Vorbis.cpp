// The OGG decoder, compiled once.
#include <stb/stb_vorbis.h>
