/*
 * Gives touch tests a layer of their own on the interface and fingers to press and pull with.
 * Nodes hang below top, which TearDown destroys with them, and each Point lasts one frame.
 */
#pragma once

#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/TouchArea.h"
#include "ui/TestWindows.h"

/// Nodes of the interface, placed from the middle of the screen, and a finger.
class TouchTest : public WindowTest, public Tracked {
protected:
    // Lifts finger 0 only; a test that pulls with another finger has to lift that one itself.
    void TearDown() override {
        Point({0, 0}, false);
        top->Destroy();
    }

    Object& Node(Vector2 at, Vector2 size, Object* parent = nullptr) const {
        Object* node = Object::Create("node", parent ? parent : top.Get());
        node->Add<TouchArea>();
        node->GetOrAdd<UIRect>()->SetSize(size);
        node->Rect()->SetAnchoredPosition(at);
        return *node;
    }
    /// From a file's text.
    Object& Make(const std::string& text) const { return *Template::Read(text, "file")->Make(top); }

    static void Point(Vector2 at, bool pressed, int finger = 0) {
        Input::PlayPointer(finger, Interface::Root()->Rect()->Size() / 2.0f + at, pressed);
        Run(1);
    }
    static void Tap(Vector2 at) {
        Point(at, true);
        Point(at, false);
    }
    /// Leaves the finger down.
    static void Pull(Vector2 from, Vector2 to, int finger = 0) {
        // The first call presses and the second holds still, so the way to the middle and the end
        // counts as movement.
        Point(from, true, finger);
        Point(from, true, finger);
        Point((from + to) / 2.0f, true, finger);
        Point(to, true, finger);
    }

    void Say(const std::string& text) { told.push_back(text); }

    // Made after the base's constructor has set up the UI. It is as large as the root, so Node and
    // Point mean the same spot by the same numbers.
    Ref<Object> top = [] {
        Object* made = Object::Create("top", Interface::Root());
        made->GetOrAdd<UIRect>()->SetSize(Interface::Root()->Rect()->Size());
        return made;
    }();
    std::vector<std::string> told;
};
