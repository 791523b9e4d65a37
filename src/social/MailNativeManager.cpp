/*
 * Registers MailNativeManager as a component; its behaviour comes from NativeSingleton.
 */
#include "social/MailNativeManager.h"

COMPONENT(MailNativeManager);
