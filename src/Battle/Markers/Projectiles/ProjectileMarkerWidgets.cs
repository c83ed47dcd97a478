using Quill.UI.Markers;
using Vantor.Interface;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Projectiles;

/// <summary>An icon in the colour of its side, a little above the projectile so that this stays in view.</summary>
public abstract class BaseProjectileMarkerWidget<TData>(float lift) : MarkerWidget<TData> where TData : ProjectileStatusMarkerData
{
    const float HideAlpha = 0.4f;

    /// <summary>What comes for the player is larger than what they have sent.</summary>
    const float FriendlySize = 20, HostileSize = 28;

    public Icon Symbol { get; private set; } = null!;

    protected override void OnCreated() => Symbol = this.Icon("rocket").Rimmed(Rim.Hard).At(Anchor.Center, 0, lift);

    protected override void HandleData(TData data)
    {
        if (Symbol.IconName != data.Icon)
            Symbol.IconName = data.Icon;
        Symbol.Color = HudKit.ColorOf(data.Side).WithAlpha(data.IsHarmless ? HideAlpha : 1);
        Symbol.RectTransform.SizeDelta = new Vector2(data.Side == Side.Enemy ? HostileSize : FriendlySize);
    }
}

public sealed class TorpedoStatusMarkerWidget() : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(lift: 16);

/// <summary>A missile's marker slides along the edge of the screen, and round the panels there, instead of leaving the view.</summary>
public sealed class ProjectileStatusMarkerWidget() : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(Lift)
{
    const float Lift = 22;
    const float EdgeOffset = 30, PanelOffset = 8;

    readonly List<Rect> _Panels = [];

    /// <summary>The first place on the way to the middle of the view, which is 0, that lies in none of the panels.</summary>
    public static Vector2 DrawnIn(Vector2 place, List<Rect> panels, float margin = 0)
    {
        // Rounding could leave it in touch with a panel for ever.
        const float Further = 0.999f;

        for (int i = 0; i < panels.Count; i++)
        {
            var panel = panels[i].Grown(margin);
            if (!panel.Contains(place))
                continue;

            // What covers the middle too, such as the shade of a window, leaves no way out.
            var nearest = Vector2.Clamp(Vector2.Zero, panel.Min, panel.Max);
            float share = float.MaxNumber(nearest.X / place.X, nearest.Y / place.Y);
            if (!(share > 0))
                continue;
            place *= share * Further;
            i = -1;
        }

        return place;
    }

    protected override Vector2 TransformPosition(Vector3 position)
    {
        var view = (RectTransform)Transform.Parent!;
        var size = Symbol.RectTransform.SizeDelta;
        var room = Vector2.Max((view.Size - size) / 2 - new Vector2(EdgeOffset), default);
        var place = Vector2.Clamp(base.TransformPosition(position), -room, room);
        if (float.IsNaN(place.X + place.Y))
            return Transform.LocalPosition.AsVector2();

        Layer.ListNeighbours(view.Canvas!, _Panels);
        var lift = new Vector2(0, Lift);
        return DrawnIn(place + lift, _Panels, size.Y / 2 + PanelOffset) - lift;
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
        _Timer = this.Ring(40, 4, Palette.Bad);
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
