using Quill.Signals;
using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Localization;
using Zeph.Physics;
using Zeph.Physics.Driving;
using Zeph.Physics.LocalInput;
using Zeph.UI;

namespace Zeph.Hud.Helm;

/// <summary>Shows how the controlled ship is steered or aircraft flown, and lets the bridge answer the player's orders.</summary>
public sealed class NavigationUIService : HudService
{
    const string OrderSound = "Click03", LeftVoice = "move_left_voice", RightVoice = "move_right_voice";

    /// <summary>Longer than a held key takes for its next step, so that several steps of the telegraph get one answer.</summary>
    const float AnswerDelay = ShipGearInputSystem.RepeatSeconds + 0.1f;

    static readonly string[] _OrderVoices = ["order_full_voice", "order_half_voice", "order_stop_voice", "order_back_voice"];
    static readonly string[] _MoveActions = [BattleActions.Forward, BattleActions.Back, BattleActions.Left, BattleActions.Right];

    [Dependency] readonly ShipMovementPanelSettings _Panel = null!;
    [Dependency] readonly HelicopterMovementPanelSettings _HelicopterMovementPanelSettings = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;

    /// <summary>Only a rudder that the player has seen centred can answer the player's helm.</summary>
    bool _WasRudderCentred;
    bool? _IsHeightInFeet;

    /// <summary>The gear changes one frame after the key press, and further while the key is held.</summary>
    bool _WasGearKeyDown;

    /// <summary>When the bridge repeats the order to the engine, in game time.</summary>
    double _AnswerTime = double.PositiveInfinity;

    protected override void OnLoad()
    {
        _Panel.Throttle.Orders.Changed += OrderGear;
        Listen<LocalPlayerControlChangedSignal>(_ => ForgetOrders());
    }

    protected override void Update()
    {
        if (World.IsAircraft(Controlled))
            ShowFlight(Controlled);

        var ship = Controlled;
        if (!World.TryGet(ship, out ShipTrailViewData way) || !World.TryGet(ship, out ShipControlsData controls))
            return;
        ShowOrder(World.Get<Engine>(controls.Engine).SelectedGear);
        AnswerOrder();
        ShowSpeed(way);
        ShowRudder(way.MaxRudderAngle == 0 ? 0 : -way.CurrentRudderAngle / way.MaxRudderAngle);
        AnnounceKeys();
    }

    /// <summary>No bridge answers orders that another unit was given.</summary>
    void ForgetOrders()
    {
        _WasRudderCentred = _WasGearKeyDown = false;
        _AnswerTime = double.PositiveInfinity;
    }

    void ShowFlight(Entity aircraft)
    {
        // On its runway an airplane is placed step by step, and its body has no speed.
        float speed = World.IsEnabled<TakeOffData>(aircraft) && !World.Has<VerticalStartData>(aircraft)
            ? World.Get<TakeOffData>(aircraft).Speed
            : World.Get<VelocityData>(aircraft).Velocity.Length();
        _HelicopterMovementPanelSettings.Knots.Write($"{ShownUnits.Knots(speed):0}");
        ShowHeight(ShownUnits.Metres(MathF.Max(World.Get<TransformData>(aircraft).Position.Y, 0)));

        bool isAirplane = World.Has<AirplaneTag>(aircraft);
        var stick = _InputService.InputControls.Player.StickMovement.Vector;
        _HelicopterMovementPanelSettings.SideKeys.Shown(!isAirplane);
        _HelicopterMovementPanelSettings.Joystick.Show(isAirplane ? stick with { X = 0 } : stick);
    }

    /// <summary>In feet when distances are in miles.</summary>
    void ShowHeight(float metres)
    {
        bool inFeet = _DistanceService.UsesMiles;
        _HelicopterMovementPanelSettings.Height.Write($"{metres * (inFeet ? ShownUnits.FeetPerMetre : 1):0}");
        if (inFeet == _IsHeightInFeet)
            return;
        _IsHeightInFeet = inFeet;
        _HelicopterMovementPanelSettings.HeightUnit.Says(inFeet ? "Game/Hud/HeightInFeet" : "Game/Hud/Height");
    }

    void ShowOrder(float gear)
    {
        var orders = _Panel.Throttle.Orders;
        int order = ThrottleGaugeWidget.StopIndex - (int)gear;
        if (order == orders.Chosen)
            return;
        orders.ChooseWithoutEvent(order);
        if (_WasGearKeyDown)
            ConfirmOrder();
    }

    void ConfirmOrder()
    {
        _AudioService.PlaySound2D(OrderSound);
        _AnswerTime = Clock.Current.GameTime + AnswerDelay;
    }

    void AnswerOrder()
    {
        if (Clock.Current.GameTime < _AnswerTime)
            return;
        _AnswerTime = double.PositiveInfinity;
        _VoiceSoundService.AddVoiceToQueue(_OrderVoices[_Panel.Throttle.Orders.Chosen]);
    }

    void ShowSpeed(in ShipTrailViewData way)
    {
        if (way.EngineMaxVelocity == 0)
            return;
        float speed = Vector3.Dot(way.LinearVelocity, way.TransformForward);

        // "Back" is half as far from "Stop" as "Full", and there full speed astern is reached.
        float scale = speed > 0 ? way.EngineMaxVelocity : 2 * MovementSystem.ReverseShare * way.EngineMaxVelocity;
        _Panel.Throttle.ShowSpeed(speed / scale, ShownUnits.Knots(speed));
    }

    void ShowRudder(float share)
    {
        _Panel.Turn.Show(share);
        if (_WasRudderCentred && share != 0)
            _VoiceSoundService.AddVoiceToQueue(share > 0 ? RightVoice : LeftVoice);
        _WasRudderCentred = share == 0;
    }

    void AnnounceKeys()
    {
        var controls = _InputService.InputControls;
        _WasGearKeyDown = controls.Player.Forward.IsDown || controls.Player.Back.IsDown;
        foreach (string name in _MoveActions)
        {
            if (controls.Map[name] is { WasPressed: true } action)
                SignalBus.FireSignal(new ClickMoveButtonSignal(action));
        }
    }

    void OrderGear(int order)
    {
        if (!World.TryGet(Controlled, out ShipControlsData controls))
            return;
        World.Get<Engine>(controls.Engine).SelectedGear = ThrottleGaugeWidget.StopIndex - order;
        ConfirmOrder();
    }
}
