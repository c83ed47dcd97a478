namespace Vantor.Devices;

/// <summary>Rumbles the gamepad while that is what the player holds. The window's library cannot, so the system is asked.</summary>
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

    /// <summary>It is looked for once each time that a gamepad is plugged in.</summary>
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
