using Quill.Signals;
using Vantor.Controls;
using Zeph.Devices;
using Zeph.Signals;

namespace Zeph.Physics.LocalInput;

/// <summary>The engine telegraph and the helm of the player's ship: a press steps one gear, a held key one more each second.</summary>
public sealed class ShipGearInputSystem : EntitySystem, IDependent
{
    /// <summary>After which a held key takes the next step.</summary>
    public const float RepeatSeconds = 1;

    const int MinGear = -1, MaxGear = 2;

    /// <summary>The throttles from the lowest gear up.</summary>
    static readonly float[] _Gears = [-1, 0, 0.5f, 1];

    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    InputControls.PlayerActions? _Player;
    float _GearStep;
    float _SpeedChangeIntention;
    float _TimeBeforeSwitching = RepeatSeconds;

    public void OnInjected()
    {
        _Player = _InputService.InputControls.Player;
        foreach (var key in GearKeys)
        {
            key.Started += OnGearKeyDown;
            key.Canceled += OnGearKeyUp;
        }

        foreach (var key in AllKeys)
            key.Started += Pulse;

        // A key may be held since before the ship was there.
        if (Array.Find(GearKeys, key => key.IsDown) is { } held)
            OnGearKeyDown(held);
    }

    InputAction[] GearKeys => _Player is null ? [] : [_Player.Forward, _Player.Back];
    InputAction[] AllKeys => _Player is null ? [] : [.. GearKeys, _Player.Left, _Player.Right];

    /// <summary>Holds the telegraph up (1) or down (-1), or lets it go (0).</summary>
    public void SetSpeedChangeIntention(float speedChange)
    {
        _SpeedChangeIntention = speedChange;
        _TimeBeforeSwitching = speedChange == 0 ? 0 : RepeatSeconds;
    }

    protected override void OnUpdate()
    {
        var pawn = World.First<LocalPlayerControlTag>();

        // What is pressed on the way to another ship is meant for her, and waits. A key held since before was meant for the old unit.
        var next = World.First<DesiredCameraTargetTag>();
        if (next != pawn && World.Has<ShipTag>(next))
        {
            if (_GearStep == 0)
                SetSpeedChangeIntention(0);
            return;
        }

        bool isLeaving = World.Has<PrepareToLoseCameraTargetTag>(pawn);
        if (_Player is not null && !isLeaving && World.Has<ShipTag>(pawn) && World.TryGet(pawn, out ShipControlsData controls))
        {
            RepeatHeldKey();
            ref var engine = ref World.Get<Engine>(controls.Engine);
            engine.SelectedGear = Maths.Clamp(engine.SelectedGear + _GearStep, MinGear, MaxGear);
            float helm = 0;
            if (_Player.Left.IsDown)
                helm = -1;
            else if (_Player.Right.IsDown)
                helm = 1;
            World.Singleton<LocalInputData>().ShipMovement = new Vector2(helm, _Gears[(int)engine.SelectedGear - MinGear]);
        }
        else if (!pawn.IsNull)
        {
            // A key that is still down when an aircraft is lost was meant for its throttle, not for the ship's. And a player who has just
            // launched an aircraft is already steering that.
            SetSpeedChangeIntention(0);
        }

        _GearStep = 0;
    }

    protected override void OnDestroy()
    {
        foreach (var key in AllKeys)
        {
            key.Started -= OnGearKeyDown;
            key.Canceled -= OnGearKeyUp;
            key.Started -= Pulse;
        }
    }

    void RepeatHeldKey()
    {
        if (_TimeBeforeSwitching > 0)
        {
            _TimeBeforeSwitching -= DeltaTime;
            return;
        }

        _GearStep += _SpeedChangeIntention;
        SetSpeedChangeIntention(_SpeedChangeIntention);
    }

    void OnGearKeyDown(InputAction key)
    {
        float step = key == _Player!.Forward ? 1 : -1;
        _GearStep += step;
        SetSpeedChangeIntention(step);
    }

    /// <summary>The other gear key may have gone down since, even in this very frame, and then keeps the telegraph.</summary>
    void OnGearKeyUp(InputAction key)
    {
        if (_SpeedChangeIntention == (key == _Player!.Forward ? 1 : -1))
            SetSpeedChangeIntention(0);
    }

    void Pulse(InputAction key) => _SignalBus.FireSignal(new HapticFeedbackSignal());
}
