/*
 * Checks camera tools that work apart from the battle's arms: the showroom camera, the flying
 * camera, the thumb stick that turns a camera, and the water on the lens. NewCamera supplies a
 * bare camera at a given place, the tested component is put on or around it, and simulated input
 * or signals drive it. Results are read from the transform after running the app, so the frames
 * between input and check matter.
 */
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.CameraControl.Tools;
using Zeph.Hud.Desk;
using Zeph.Hud.Hull;
using Zeph.Signals;

namespace Zeph.Tests.CameraControl;

public sealed class CameraToolTests : StageTest
{
    [Fact]
    public void The_showroom_camera_circles_the_way_it_was_last_dragged_and_returns_from_a_detail()
    {
        var host = NewCamera(new Vector3(0, 2, -10));
        var camera = host.Add(new TeskCameraRotate { Exhibit = new SceneObject("Exhibit").Transform, Heights = new Vector2(1, 5) });
        Drag(new Vector2(-40, 0));
        // Measured after the drag has settled. Dragging to the left makes the heading fall, and
        // the camera goes on that way by itself at about one degree per second, hence -2 after two
        // seconds.
        float heading = host.Transform.Forward.Heading();
        App.RunFor(2);
        Assert.Equal(-2, Maths.DeltaAngle(heading, host.Transform.Forward.Heading()), tolerance: 0.1f);

        var detail = NewCamera(new Vector3(1, 1, -2)).Transform;
        camera.SetFocus(detail);
        App.RunFor(4);
        Assert.InRange(Vector3.Distance(detail.Position, host.Transform.Position), 0, 0.05f);
        camera.SetFloat(true);
        App.RunFor(5);
        // The height is left out because only the distance from the exhibit at the origin has to
        // return to the 10 it started with.
        Assert.Equal(10, host.Transform.Position.WithY(0).Length(), tolerance: 0.05f);
    }

    [Fact]
    public void The_flying_camera_does_not_tip_over_and_its_first_view_can_be_restored()
    {
        var host = NewCamera(Vector3.Zero);
        var settings = host.Add(new CameraSettings());
        host.Add(new FlyCamera());
        App.Step();
        // The first move sets the position from which the second is measured, giving one huge
        // upward movement of 5000. Straight up is a forward Y of 1; a camera that tipped over
        // would come out below it.
        App.Input.MoveMouse(Vector2.Zero);
        App.Input.MoveMouse(new Vector2(0, 5000));
        App.Step(2);
        Assert.Equal(1, host.Transform.Forward.Y, tolerance: 1e-4f);

        settings.RestoreSettings();
        Assert.Equal(Vectors.Forward, host.Transform.Forward);
    }

    [Fact]
    public void A_thumb_stick_comes_to_the_pointer_drifts_after_it_and_goes_home()
    {
        App.Step();
        var area = Ui.Screen("Stick").Box().Stretch();
        var rim = area.Box();
        var stick = area.Add(
            new JoystickWidget { JoystickContainer = rim, HandleRoot = rim.Box(), MoveContainer = true, FloatingDamping = 0.1f });
        var camera = NewCamera(Vector3.Zero).Add(new JoystickCameraMovement { JoystickWidget = stick });
        App.Step();
        App.Input.MoveMouse(new Vector2(1060, 540));
        App.Input[MouseButton.Left].Press();
        App.Step();
        App.Input.MoveMouse(new Vector2(1260, 540));
        App.Step();
        // The rim first jumped to the pressed point and then drifted a little after the pointer,
        // to 110. However far the pull, Value keeps unit length here, and the excess shows in
        // OffsetOverdraft.
        Assert.Equal((Vector2.UnitX, 1, 110), (stick.Value, stick.OffsetOverdraft, rim.AnchoredPosition.X));

        App.Input[MouseButton.Left].Release();
        App.Step();
        Assert.Equal((Vector2.Zero, Vector2.Zero), (stick.Value, rim.AnchoredPosition));
        // The stick is back at zero, but the turn to the right that it gave the camera remains.
        Assert.True(camera.Transform.Forward.X > 0);
    }

    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void The_lens_is_wet_after_rising_from_the_sea_but_not_after_a_cut(bool cuts, float wetness)
    {
        var bus = Stage.Bus;
        var lens = new CameraDistortionView(NewCamera(Vectors.Up * -3));
        App.Step(2);
        if (cuts)
        {
            // The cut starts and finishes before the lens is moved, with no step between, so the
            // jump from -3 to 3 is first seen in the same frame as the signals. Without them the
            // same jump counts as surfacing.
            bus.FireSignal(new CameraCutStartSignal());
            bus.FireSignal(new CameraCutFinishSignal());
        }

        lens.Transform.Position = Vectors.Up * 3;
        App.Step();
        Assert.Equal(wetness, lens.Water.Weight);
    }

    SceneObject NewCamera(Vector3 place)
    {
        // App is created on first use, so this step makes sure it exists before the scene object
        // does.
        App.Step();
        var host = new SceneObject("Camera");
        host.Transform.Position = place;
        host.Add(new Camera());
        return host;
    }
}
