#pragma once

/// Runs before `main`: a source file adds what it has to a list elsewhere.
///
///     const AtStart modelKey([] { RegisterNodeKey("model", &AddModel); });
struct AtStart {
    explicit AtStart(void (*run)()) { run(); }
};
