#pragma once

/// Starts the local account service for this run, points the SDK's settings at it, and lets scripts make it
/// fail: `service cut appconf` (see `Troubles`).
void StartLocalService();
