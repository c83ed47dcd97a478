using Quill.UI.Interpolators;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Hull;

/// <summary>The hull of the player's ship at the bottom, and above it that of the launched unit which they control.</summary>
public sealed class HealthBarPanelSettings : Widget, ISceneSetting
{
    const float Width = 500;

    public HealthBarPanelSettings(IElement panel)
    {
        panel.Add(this);
        var place = BuildPlace(panel);
        PawnPlace = place.Box("launched unit").Stretch();
        PawnWidget = new HealthbarWidget(PawnPlace, 360, isSmall: true).At(Anchor.TopRight, 0, -8, Anchor.BottomRight);
        ShipWidget = new HealthbarWidget(place, Width);
        AnimationDriver = UIFade.AddTo(PawnWidget, Motion.PanelIn);
    }

    public HealthbarWidget ShipWidget { get; }
    public HealthbarWidget PawnWidget { get; }
    public RectTransform PawnPlace { get; }

    /// <summary>Fades the launched unit's bar.</summary>
    public UIInterpolatorDriver AnimationDriver { get; }

    /// <summary>An empty rectangle in the place of the hull's plate, so that other panels can attach parts to its edges.</summary>
    public static RectTransform BuildPlace(IElement panel)
    {
        var place = panel.Box("hull's place").Sized(Width, 108);
        panel.FollowWidth(isNarrow => place.At(Anchor.Bottom, isNarrow ? 20 : -70, 26));
        return place;
    }
}
