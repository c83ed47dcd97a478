/*
 * Lays out the bottom-left corner twice, once for ships and once for aircraft, wholly in the
 * constructors. The exposed gauges, texts and joystick are the handles through which
 * NavigationUIService writes speed, height, rudder and stick position each frame.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Helm;

/// <summary>The corner at the bottom left while the player commands a ship: telegraph, helm and rudder.</summary>
public sealed class ShipMovementPanelSettings : Widget, ISceneSetting
{
    public ShipMovementPanelSettings(IElement panel)
    {
        // The widget joins the panel first, because the buttons and gauges below are built on it.
        panel.Box("helm").At(Anchor.BottomLeft, 40, 20).Sized(292, 368).Box("controls").Stretch().Add(new KeepsSides()).Add(this);
        LeftButton = this.HoldButton("chevron_left", BattleActions.Left).At(Anchor.Left, 0, 18).WithKey(BattleActions.Left);
        RightButton = this.HoldButton("chevron_right", BattleActions.Right).At(Anchor.Right, 0, 18).WithKey(BattleActions.Right);
        Throttle = new ThrottleGaugeWidget(this).At(Anchor.Top, 0, 12);
        Turn = new TurnGaugeWidget(this).At(Anchor.Bottom, 0, 11);
    }

    public ThrottleGaugeWidget Throttle { get; }
    public TurnGaugeWidget Turn { get; }
    public Selectable LeftButton { get; }
    public Selectable RightButton { get; }
}

/// <summary>The corner at the bottom left while the player flies: a stick that comes to the pointer, speed and height.</summary>
public sealed class HelicopterMovementPanelSettings : Widget, ISceneSetting
{
    public HelicopterMovementPanelSettings(IElement panel)
    {
        panel.Box("stick").At(Anchor.BottomLeft, 40, 20).Sized(292, 292).Box("area").Stretch().Add(new KeepsSides()).Add(this);
        var rim = this.HudPlate(Contour.Round, 0.5f).Sized(200);
        rim.KeyCap(BattleActions.Forward).At(Anchor.Top, 0, 0, Anchor.Center);
        rim.KeyCap(BattleActions.Back).At(Anchor.Bottom, 0, 0, Anchor.Center);
        // Left and right share a box of their own, so that one call hides both for an airplane
        // while forward and back stay on the rim.
        SideKeys = rim.Box("side keys").Stretch();
        SideKeys.KeyCap(BattleActions.Left).At(Anchor.Left, 0, 0, Anchor.Center);
        SideKeys.KeyCap(BattleActions.Right).At(Anchor.Right, 0, 0, Anchor.Center);
        var handle = rim.Disc(HudKit.White(0.85f), 68).Shadowed(HudKit.Lift);
        // The whole rim moves to the pointer and takes its key caps along. The handle is 68 wide
        // and shifts by at most 50, so its edge reaches 50 + 34 = 84, within the rim's radius of
        // 100.
        Joystick = this.Add(new JoystickWidget
        {
            JoystickContainer = rim.RectTransform,
            HandleRoot = handle.RectTransform,
            ActionName = BattleActions.StickMovement,
            MaxOffsetRadius = 50,
            MoveContainer = true,
            FloatingDamping = 0.1f,
        });
        const float PlaceOfSpeed = -62, PlaceOfHeight = 62;

        (Knots, var speedUnit) = BuildReading(this, PlaceOfSpeed);
        (Height, HeightUnit) = BuildReading(this, PlaceOfHeight);
        // Speed is given in knots only, so its unit is written once. The unit of height depends on
        // the player's choice of distances and is left to NavigationUIService.
        speedUnit.Says("Game/Hud/Knots");
    }

    public JoystickWidget Joystick { get; }
    public Text Knots { get; }
    public Text Height { get; }
    public Text HeightUnit { get; }

    /// <summary>The keys that tilt the stick sideways, which an airplane ignores.</summary>
    public RectTransform SideKeys { get; }

    /// <summary>
    /// Both labels start empty. The figure is created before the unit, as tuple elements are
    /// evaluated from left to right, so it joins the ground first.
    /// </summary>
    static (Text Figure, Text Unit) BuildReading(IElement area, float x)
    {
        var ground = area.SeaGround().At(Anchor.Top, x, -17, Anchor.Center);
        return (ground.SeaLabel("", TextStyle.Figure(44)), ground.SeaLabel(""));
    }
}
