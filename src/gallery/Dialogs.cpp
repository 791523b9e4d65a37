/*
 * Adds the common dialogs to the gallery: hints, a text input, short messages and a screen block.
 * One AtStart registers them all; the longer samples have functions of their own. The handlers
 * given here only put up a message, so answering changes nothing for the player.
 */
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIEditInput.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/dialog/UIScreenBlock.h"

namespace {

constexpr const char* group = "Dialogs";
constexpr const char* longText =
    "The caravan has come back from the coast with salt, cloth and a letter. Two of its wheels need a smith, "
    "and "
    "the mules want hay before the next journey. Shall it rest here until tomorrow?";

void ShowQuestion() {
    // The plus turns the lambda into a plain function pointer, which works only as long as it
    // captures nothing.
    UIHint::ShowHint(
        HintType::YesNo, "Sell the harvest?", "Ten baskets of wheat bring <color=gold>250</color> coins.",
        +[] { UIPromptMessage::StackMsg("Sold!"); });
}

void ShowLongQuestion() {
    // Title and text are both longer than usual, to show how the window copes with them. Unlike
    // ShowQuestion it passes two handlers, so that either answer can be told from the other.
    UIHint::ShowHint(
        HintType::CancelBlack, "A caravan with a remarkably long title that has to make do", longText,
        +[] { UIPromptMessage::StackMsg("It rests."); }, +[] { UIPromptMessage::StackMsg("It moves on."); });
}

// It takes two in a row to see how a message behaves when another follows at once.
void ShowMessages() {
    UIPromptMessage::StackMsg("The first message leaves at once");
    UIPromptMessage::StackMsg("The second one stays for a moment");
}

// Gallery::Add takes plain function pointers, so none of the lambdas inside may capture. They can
// still use the constants of the namespace.
const AtStart dialogWindows([] {
    Gallery::Add(group, "Notice", [] { UIHint::ShowHint(HintType::Yes, "", "The bridge is open again."); });
    Gallery::Add(group, "Question", &ShowQuestion);
    Gallery::Add(group, "Long question", &ShowLongQuestion);
    Gallery::Add(group, "Text input", [] {
        UIEditInput::ShowEditInput(
            +[](std::string text) { UIPromptMessage::StackMsg("You typed: " + text); });
    });
    Gallery::Add(group, "Messages", &ShowMessages);
    Gallery::Add(group, "Message at a place", [] { UIPromptMessage::PositionMsg("+5 wheat"); });
    Gallery::Add(group, "Screen block", [] { UIScreenBlock::Lock(true, false, 3); });
});

}  // namespace
