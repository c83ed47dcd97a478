using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Helm;

/// <summary>The corner at the bottom left while the player commands a ship: telegraph, helm and rudder.</summary>
public sealed class ShipMovementPanelSettings : Widget, ISceneSetting
{
    public required ThrottleGaugeWidget Throttle { get; init; }
    public required TurnGaugeWidget Turn { get; init; }
    public required Selectable LeftButton { get; init; }
    public required Selectable RightButton { get; init; }

    public static ShipMovementPanelSettings Build(IElement panel)
    {
        var helm = panel.Box("helm").At(Anchor.BottomLeft, 40, 20).Sized(292, 368).Box("controls").Stretch().Add(new KeepsSides());
        return helm.Add(new ShipMovementPanelSettings
        {
            LeftButton = helm.HoldButton("chevron_left", BattleActions.Left).At(Anchor.Left, 0, 18).WithKey(BattleActions.Left),
            RightButton = helm.HoldButton("chevron_right", BattleActions.Right).At(Anchor.Right, 0, 18).WithKey(BattleActions.Right),
            Throttle = new ThrottleGaugeWidget(helm).At(Anchor.Top, 0, 12),
            Turn = new TurnGaugeWidget(helm).At(Anchor.Bottom, 0, 11),
        });
    }
}

/// <summary>The same corner while the player flies: a stick that comes to the pointer, with speed and height beside it.</summary>
public sealed class HelicopterMovementPanelSettings : Widget, ISceneSetting
{
    public required JoystickWidget Joystick { get; init; }
    public required Text Knots { get; init; }
    public required Text Height { get; init; }
    public required Text HeightUnit { get; init; }

    /// <summary>The keys that tilt the stick sideways, which an airplane ignores.</summary>
    public required RectTransform SideKeys { get; init; }

    public static HelicopterMovementPanelSettings Build(IElement panel)
    {
        var area = panel.Box("stick").At(Anchor.BottomLeft, 40, 20).Sized(292, 292).Box("area").Stretch().Add(new KeepsSides());
        var rim = area.HudPlate(Contour.Round, 0.5f).Sized(200);
        rim.KeyCap(BattleActions.Forward).At(Anchor.Top, 0, 0, Anchor.Center);
        rim.KeyCap(BattleActions.Back).At(Anchor.Bottom, 0, 0, Anchor.Center);
        var sideKeys = rim.Box("side keys").Stretch();
        sideKeys.KeyCap(BattleActions.Left).At(Anchor.Left, 0, 0, Anchor.Center);
        sideKeys.KeyCap(BattleActions.Right).At(Anchor.Right, 0, 0, Anchor.Center);
        var handle = rim.Disc(HudKit.White(0.85f), 68).Shadowed(HudKit.Lift);
        var joystick = area.Add(new JoystickWidget
        {
            JoystickContainer = rim.RectTransform,
            HandleRoot = handle.RectTransform,
            ActionName = BattleActions.StickMovement,
            MaxOffsetRadius = 50,
            MoveContainer = true,
            FloatingDamping = 0.1f,
        });
        const float Speed = -62, Height = 62;

        var (knots, speedUnit) = BuildReading(area, Speed);
        var (height, heightUnit) = BuildReading(area, Height);
        speedUnit.Says("Game/Hud/Knots");
        return area.Add(new HelicopterMovementPanelSettings
        {
            Joystick = joystick,
            SideKeys = sideKeys,
            Knots = knots,
            Height = height,
            HeightUnit = heightUnit,
        });
    }

    static (Text Figure, Text Unit) BuildReading(IElement area, float x)
    {
        var ground = area.SeaGround().At(Anchor.Top, x, -17, Anchor.Center);
        return (ground.SeaLabel("", TextStyle.Figure(44)), ground.SeaLabel(""));
    }
}
