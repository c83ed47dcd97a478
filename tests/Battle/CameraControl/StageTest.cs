/*
 * Gives camera tests an app and a battle stage that are opened on first use, plus helpers to spawn
 * and follow units, drag the mouse and collect signals. Stage goes through Open, which steps App
 * and so creates it first; a test that needs its own ground or registrations can call Open and
 * assign Stage before anything reads it.
 */
using Quill.Protocol;
using Vantor.Controls;
using VantorDI;
using Zeph.CameraControl;

namespace Zeph.Tests.CameraControl;

/// <summary>A game without a window, with a battle's cameras and screens in it.</summary>
public abstract class StageTest : IDisposable
{
    protected StrictLog Logged { get; } = new();
    protected App App { get => field ??= new App(); set; }

    private protected CameraStage Stage { get => field ??= Open(); set; }

    protected Transform Eye => Stage.Main.Transform;

    public void Dispose()
    {
        // The log is disposed after the app, so it still listens while the app shuts down.
        App.Dispose();
        Logged.Dispose();
        GC.SuppressFinalize(this);
    }

    private protected CameraStage Open(Func<Vector2, float>? ground = null, Action<Container>? register = null)
    {
        App.Step();
        var stage = CameraStage.Open(new SceneObject("Test"), ground, register);
        App.Step(2);
        return stage;
    }

    protected UnitCameraTargetView Unit(
        Vector3 place = default, float heading = 0, float length = 20, PawnType type = PawnType.Ship, byte team = 0)
    {
        // Reading Stage before creating the object opens the stage, and with it the app, if the
        // test has not done so.
        var stage = Stage;
        var root = new SceneObject("Unit");
        root.Transform.SetPose(place, Rotations.Euler(0, heading, 0));
        return stage.AddUnit(root, length, type, team);
    }

    protected UnitCameraTargetView Follow(UnitCameraTargetView unit)
    {
        Stage.Follow(unit);
        App.RunFor(1.2);
        return unit;
    }

    protected void Drag(Vector2 pixels, int frames = 4)
    {
        var start = new Vector2(600, 500);
        App.Input.MoveMouse(start);
        App.Input[MouseButton.Left].Press();
        App.Step();
        // The movement is spread evenly over the frames: 300 pixels in 4 frames make 75 per frame.
        for (int frame = 1; frame <= frames; frame++)
        {
            App.Input.MoveMouse(start + pixels * frame / frames);
            App.Step();
        }

        App.Input[MouseButton.Left].Release();
        App.RunFor(1.5);
    }

    protected List<T> Heard<T>()
    {
        List<T> signals = [];
        Stage.Bus.Subscribe<T>(signals.Add, signals);
        return signals;
    }

    protected void AssertHeading(float degrees) =>
        Assert.Equal(0, Maths.DeltaAngle(degrees, Eye.Forward.Heading()), tolerance: 0.1f);
}
