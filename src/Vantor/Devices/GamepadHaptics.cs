namespace Vantor.Devices;

/// <summary>Rumbles the gamepad while the player uses it. The window library cannot do so, so this goes through the system.</summary>
sealed class GamepadHaptics : IHaptics
{
    readonly App _App;
    IRumbleMotor? _Motor;
    bool _HasLooked;

    public GamepadHaptics(App app)
    {
        _App = app;
        app.Quitting += LetGo;
    }

    public bool CanPulse => Motor is not null;

    /// <summary>Searched for once each time a gamepad is plugged in.</summary>
    IRumbleMotor? Motor
    {
        get
        {
            if (!_App.Input.HasGamepad)
            {
                LetGo();
            }
            else if (!_HasLooked)
            {
                _HasLooked = true;
                _Motor = OperatingSystem.IsWindows() ? WindowsRumbleMotor.Find(_App.Clock) : LinuxRumbleMotor.Find();
            }

            return _Motor;
        }
    }

    public void Pulse(float strength, float seconds)
    {
        if (!_App.Input.UsesGamepad || Motor is not { } motor)
            return;
        if (!motor.Run((ushort)(Maths.Clamp01(strength) * ushort.MaxValue), TimeSpan.FromSeconds(seconds)))
            LetGo();
    }

    void LetGo()
    {
        _Motor?.Dispose();
        _Motor = null;
        _HasLooked = false;
    }
}

interface IRumbleMotor : IDisposable
{
    /// <summary>Returns at once; false when the gamepad has gone.</summary>
    bool Run(ushort strength, TimeSpan time);
}
