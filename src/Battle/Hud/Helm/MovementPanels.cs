using Vantor.Interface;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;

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
        var helm = panel.Box("helm").At(Anchor.BottomLeft, 40, 20).Sized(292, 368);
        return helm.Add(new ShipMovementPanelSettings
        {
            LeftButton = helm.HoldButton("chevron_left", BattleActions.Left).At(Anchor.Left, 0, 18).WithKey(BattleActions.Left),
            RightButton = helm.HoldButton("chevron_right", BattleActions.Right).At(Anchor.Right, 0, 18).WithKey(BattleActions.Right),
            Throttle = new ThrottleGaugeWidget(helm).At(Anchor.Top, 0, 12),
            Turn = new TurnGaugeWidget(helm).At(Anchor.Bottom, 0, 11),
        });
    }
}

/// <summary>The same corner while the player flies: a stick that comes to the pointer.</summary>
public sealed class HelicopterMovementPanelSettings : Widget, ISceneSetting
{
    public required JoystickWidget Joystick { get; init; }

    public static HelicopterMovementPanelSettings Build(IElement panel)
    {
        var area = panel.Box("stick").At(Anchor.BottomLeft, 40, 20).Sized(292, 292);
        var rim = area.HudPlate(Contour.Round, 0.5f).Sized(200).WithKey(BattleActions.StickMovement);
        var handle = rim.Disc(HudKit.White(0.85f), 76).Shadowed(HudKit.Lift);
        var joystick = area.Add(new JoystickWidget
        {
            JoystickContainer = rim.RectTransform,
            HandleRoot = handle.RectTransform,
            ActionName = BattleActions.StickMovement,
            MaxOffsetRadius = 70,
            MoveContainer = true,
            FloatingDamping = 0.1f,
        });
        return area.Add(new HelicopterMovementPanelSettings { Joystick = joystick });
    }
}
