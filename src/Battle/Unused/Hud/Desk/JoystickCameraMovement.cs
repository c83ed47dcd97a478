namespace Zeph.Hud.Desk;

/// <summary>Turns its object by a thumb stick on the screen.</summary>
[UnusedByGame]
public sealed class JoystickCameraMovement : Component
{
    const float DegreesPerSecond = 60;

    public required JoystickWidget JoystickWidget { get; init; }

    protected override void OnFrame()
    {
        var turn = JoystickWidget.Value * DegreesPerSecond * App.Clock.DeltaTime;
        Transform.LocalRotation *= Rotations.Euler(-turn.Y, turn.X, 0);
    }
}
