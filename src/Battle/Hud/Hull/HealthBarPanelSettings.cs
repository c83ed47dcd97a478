using Quill.UI.Interpolators;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Hull;

/// <summary>The hull of the player's ship at the bottom, and above it that of the launched unit which they control.</summary>
public sealed class HealthBarPanelSettings : Widget, ISceneSetting
{
    const float Width = 500;

    public required HealthbarWidget ShipWidget { get; init; }
    public required HealthbarWidget PawnWidget { get; init; }
    public required RectTransform PawnPlace { get; init; }

    /// <summary>Fades the launched unit's bar.</summary>
    public required UIInterpolatorDriver AnimationDriver { get; init; }

    public static HealthBarPanelSettings Build(IElement panel)
    {
        var place = BuildPlace(panel);
        var pawnPlace = place.Box("launched unit").Stretch();
        var pawn = new HealthbarWidget(pawnPlace, 360, isSmall: true).At(Anchor.TopRight, 0, -8, Anchor.BottomRight);
        return panel.Add(new HealthBarPanelSettings
        {
            ShipWidget = new HealthbarWidget(place, Width),
            PawnWidget = pawn,
            PawnPlace = pawnPlace,
            AnimationDriver = UIFade.AddTo(pawn, Motion.PanelIn),
        });
    }

    /// <summary>An empty rectangle in the place of the hull's plate, so that other panels can attach parts to its edges.</summary>
    public static RectTransform BuildPlace(IElement panel)
    {
        var place = panel.Box("hull's place").Sized(Width, 108);
        panel.FollowWidth(isNarrow => place.At(Anchor.Bottom, isNarrow ? 20 : -70, 26));
        return place;
    }
}
