/*
 * Tests the camera's zoom and drag inputs with fingers that are handed straight to both
 * components, and a mouse drag that begins on a button. After each App.Step the inputs hold the
 * change since the frame before.
 */
using Vantor.Interface;
using Zeph.CameraControl;

namespace Zeph.Tests.CameraControl;

public sealed class CameraInputTests : StageTest
{
    [Fact]
    public void A_pinch_zooms_by_its_spread_turns_nothing_and_ends_without_a_jump()
    {
        Follow(Unit());
        App.Input.MoveMouse(new Vector2(600, 500));
        var (zoom, drag) = (Stage.Get<OnZoomInput>(), Stage.Get<OnScreenDragInput>());
        PointerEvent[] fingers = [Finger(5, x: 100), Finger(6, x: 200), Finger(7, x: 900)];
        foreach (var finger in fingers)
        {
            zoom.OnPointerDown(finger);
            drag.OnPointerDown(finger);
        }

        App.Step();
        Assert.Equal(0, zoom.TargetScaleDelta);
        // The first two fingers go from 100 apart to 130, which gives the 30; the third at 900
        // must not count.
        Move(fingers[1], x: 230);
        App.Step();
        Assert.Equal((30, Vector2.Zero), (zoom.TargetScaleDelta, drag.TargetTouchDelta));

        // Fingers 5 and 7 remain, 800 apart. Taken as a pair, they must not report the leap from
        // 130.
        zoom.OnPointerUp(fingers[1]);
        for (int frame = 0; frame < 3; frame++)
        {
            App.Step();
            Assert.Equal(0, zoom.TargetScaleDelta);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_drag_that_begins_on_a_button_turns_the_camera_only_through_a_translator(bool translated)
    {
        Follow(Unit());
        // The button fills the screen and catches the pointer, so the drag reaches the camera only
        // by way of the translator.
        var button = Ui.Screen("Buttons").Box("fire").Stretch().CatchingPointer();
        if (translated)
            button.Add(new CameraInputEventTranslator());
        App.Step();
        Drag(new Vector2(300, 0), frames: 20);
        Assert.Equal(translated, Eye.Forward.Heading() > 10);

        float heading = Eye.Forward.Heading();
        // Without a pressed button, moving the mouse must turn nothing: the drag has ended.
        App.Input.MoveMouse(new Vector2(100, 100));
        App.RunFor(0.5);
        AssertHeading(heading);
    }

    static PointerEvent Finger(int id, float x) => Move(new PointerEvent(id), x);

    /// <summary>
    /// Sets the position by reflection: no device here has two pointers at different places, and only the interface may move one.
    /// </summary>
    static PointerEvent Move(PointerEvent finger, float x)
    {
        typeof(PointerEvent).GetProperty(nameof(PointerEvent.Position))!.SetValue(finger, new Vector2(x, 300));
        return finger;
    }
}
