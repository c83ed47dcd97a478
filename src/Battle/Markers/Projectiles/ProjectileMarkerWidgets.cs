using Quill.UI.Markers;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Projectiles;

/// <summary>
/// An icon in the colour of its side, a little above the projectile so that the projectile stays visible, and never behind a panel.
/// Anything that can hit the player has a plate as well: among fire, wakes and glitter an icon alone gets lost.
/// </summary>
public abstract class BaseProjectileMarkerWidget<TData>(float lift) : MarkerWidget<TData> where TData : ProjectileStatusMarkerData
{
    const float HideAlpha = 0.4f;
    const float FriendlySize = 20, HostileSize = 28, PlateSize = 34;

    /// <summary>
    /// The least distance from the middle of an icon to the view's edges, and to panels. Squeezed in between two panels, it would look like
    /// a button.
    /// </summary>
    const float ViewOffset = 30, PanelOffset = 50;

    Shape _Plate = null!;

    public Icon Symbol { get; private set; } = null!;

    protected RectTransform View => (RectTransform)Transform.Parent!;

    /// <summary>From the projectile to the middle of the icon.</summary>
    protected Vector2 Lift => new(0, lift);

    /// <summary>The first place on the line to the middle of the view, which is 0, that lies in none of the panels.</summary>
    public static Vector2 DrawnIn(Vector2 place, List<Rect> panels, float margin = 0)
    {
        // A little further than needed: rounding could leave it touching a panel for ever.
        const float Further = 0.999f;

        for (int i = 0; i < panels.Count; i++)
        {
            var panel = panels[i].Grown(margin);
            if (!panel.Contains(place))
                continue;

            // Near the middle there is no way out.
            var nearest = Vector2.Clamp(Vector2.Zero, panel.Min, panel.Max);
            float share = float.MaxNumber(nearest.X / place.X, nearest.Y / place.Y);
            if (!(share > 0))
                continue;
            place *= share * Further;
            i = -1;
        }

        return place;
    }

    protected override void OnCreated()
    {
        _Plate = this.Plate(Palette.Ink900.WithAlpha(0.95f), 3).Bordered(Palette.Enemy, 2).Sized(PlateSize).Turned(45)
            .At(Anchor.Center, 0, lift, Anchor.Center);
        Symbol = this.Icon("rocket").Rimmed(Rim.Hard).At(Anchor.Center, 0, lift);
    }

    protected override void HandleData(TData data)
    {
        if (Symbol.IconName != data.Icon)
            Symbol.IconName = data.Icon;
        Symbol.Color = HudKit.ColorOf(data.Side).WithAlpha(data.IsHarmless ? HideAlpha : 1);
        Symbol.RectTransform.SizeDelta = new Vector2(data.Side == Side.Enemy ? HostileSize : FriendlySize);
        _Plate.Shown(data.Side == Side.Enemy && !data.IsHarmless);
        ComeOutOfPanels();
    }

    void ComeOutOfPanels()
    {
        var place = Transform.LocalPosition.AsVector2() + Lift;
        if (!View.Rect.Grown(ViewOffset).Contains(place))
            return;
        var room = View.Size / 2 - new Vector2(ViewOffset);
        place = Vector2.Clamp(place, -room, room);
        Transform.LocalPosition = new Vector3(DrawnIn(place, PanelsInView.Of(View).Panels, PanelOffset) - Lift, 0);
    }
}

/// <summary>While a threat is out of view, its marker waits at the side to which the player has to turn.</summary>
public sealed class TorpedoStatusMarkerWidget() : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(lift: 32)
{
    protected override void HandleData(ProjectileStatusMarkerData data)
    {
        // A point behind the camera is mirrored.
        float aside = data.IsBehindCamera ? -Transform.LocalPosition.X : Transform.LocalPosition.X, edge = View.Size.X / 2;
        if (data.IsThreat && (data.IsBehindCamera || MathF.Abs(aside) > edge))
            Transform.LocalPosition = new Vector3(MathF.CopySign(edge, aside), 0, 0);
        base.HandleData(data);
    }
}

/// <summary>A missile's marker slides along the edge of the screen instead of leaving the view.</summary>
public sealed class ProjectileStatusMarkerWidget() : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(lift: 34)
{
    const float EdgeOffset = 30;

    protected override Vector2 TransformPosition(Vector3 position)
    {
        var room = Vector2.Max((View.Size - Symbol.RectTransform.SizeDelta) / 2 - new Vector2(EdgeOffset), default);
        var place = Vector2.Clamp(base.TransformPosition(position) + Lift, -room, room) - Lift;
        return float.IsNaN(place.X + place.Y) ? Transform.LocalPosition.AsVector2() : place;
    }
}

/// <summary>A mine where it lies, a line from there up to the surface, and a ring that runs down once it has found a target.</summary>
public sealed class NavalMineStatusMarkerWidget() : BaseProjectileMarkerWidget<NavalMineStatusMarkerData>(lift: 0)
{
    /// <summary>Metres from the followed unit between which a friendly mine fades.</summary>
    const float FadesFrom = 50, GoneAt = 200;
    const float LineWidth = 2;

    CanvasGroup _Group = null!;
    Shape _Line = null!, _Surface = null!;
    Ring _Timer = null!;

    protected override void OnCreated()
    {
        _Group = this.Add(new CanvasGroup { BlocksPointer = false });
        _Line = this.Plate(Color.White).At(Anchor.Center, 0, 0, Anchor.Bottom);
        _Surface = this.Plate(Color.White, Contour.Round).Sized(16, 4);
        _Timer = this.Ring(60, 4, Palette.Bad);
        base.OnCreated();
    }

    protected override void HandleData(NavalMineStatusMarkerData data)
    {
        base.HandleData(data);
        float rise = TransformPosition(data.WorldPosition.WithY(0)).Y - Transform.LocalPosition.Y;
        _Line.Color = _Surface.Color = Symbol.Color;
        _Line.RectTransform.SizeDelta = new Vector2(LineWidth, Maths.AtLeast(rise, 0));
        _Surface.RectTransform.AnchoredPosition = new Vector2(0, rise);
        _Timer.Object.Active = data.Activated;
        _Timer.Fill = data.TimerValue;

        float distance = Vector3.Distance(data.WorldPosition, data.CameraTargetPosition);
        _Group.Alpha = data.Side == Side.Enemy ? 1 : Maths.InverseLerp(GoneAt, FadesFrom, distance);
    }
}
