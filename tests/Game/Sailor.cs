using Vantor.Controls;
using Vantor.Interface;
using Zeph.Physics;
using Zeph.Startup;
using Zeph.TestSail;

namespace Zeph.Tests;

/// <summary>A player on a test sail, who has keys, a mouse and eyes for the screen. The log must stay clean all the time.</summary>
sealed class Sailor : IDisposable
{
    /// <summary>Longer frames than a window's, since these stories take minutes.</summary>
    const double FrameSeconds = 1.0 / 30;

    /// <param name="words">The command line.</param>
    public Sailor(string words)
    {
        var start = StartOptions.From(new CommandLine(words.Split(' ')));
        Game = new BootedGame(start, options: new AppOptions { FrameSeconds = FrameSeconds });
        Wait(0.5);
    }

    public BootedGame Game { get; }
    public TestSailService Sail => Game.Get<TestSailService>();
    public ShipReadings Ship => Sail.Readings!.Value;

    /// <summary>Degrees to starboard of the way out of the harbour.</summary>
    public float Turn => Maths.DeltaAngle(Sail.Map.Harbours[0].Heading, Ship.Heading);

    /// <summary>Every text that the sailing screen shows now.</summary>
    public List<string> Words => Screen.FindAll<Text>(Scope.Descendants).ConvertAll(text => text.Value);
    public List<string> Sounds => [.. Game.App.Sound.Playing.Select(sound => sound.Info.Name)];

    SceneObject Screen => Game.App.Stage.Find<SailScreen>()!.Object;
    Input Input => Game.App.Input;

    public void Wait(double seconds)
    {
        Game.App.RunFor(seconds);
        Assert.Equal("", string.Join('\n', [.. Game.Log.Errors, .. Game.Log.Warnings]));
    }

    public void WaitUntil(Func<bool> done, double limitSeconds)
    {
        bool happened = Game.App.RunUntil(done, limitSeconds);
        Wait(0);
        Assert.True(happened, $"It did not happen within {limitSeconds} s; the ship: {Sail.Readings}");
    }

    public void Tap(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Input[key].Tap();
            Wait(4 * FrameSeconds);
        }
    }

    public void Hold(Key key, double seconds) => Hold(Input[key], seconds);

    /// <summary>Clicks where the element of this name is, so that whatever covers it gets the click instead.</summary>
    public void Click(string name, double heldSeconds = 0.1)
    {
        Game.App.Step();
        var element = Screen.Tree(inactiveToo: false).Last(element => element.Name == name);
        Input.MoveMouse(((RectTransform)element.Transform).WorldRect.Center);
        Game.App.Step();
        Hold(Input[MouseButton.Left], heldSeconds);
    }

    /// <summary>Spares the story a long passage.</summary>
    public void MoveTo(Vector3 position, float heading)
    {
        var rotation = Rotations.Euler(0, heading, 0);
        Game.World.Create(new TeleportationData
        {
            TargetEntity = Sail.OwnShip, TargetPosition = position, TargetRotation = rotation, CameraForward = rotation.Forward(),
        });
        Wait(1);
    }

    public void Dispose() => Game.Dispose();

    void Hold(Control control, double seconds)
    {
        control.Press();
        Wait(seconds);
        control.Release();
        Wait(4 * FrameSeconds);
    }
}
