using Quill.UI.Markers;
using Vantor.Drawing;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Projectiles;

/// <summary>
/// An icon in the colour of its side, a little above the projectile so that the projectile stays visible, and never behind a panel.
/// What the player has to evade has a plate as well: among fire, wakes and glitter an icon alone gets lost.
/// </summary>
public abstract class BaseProjectileMarkerWidget<TData>(float lift, bool staysInView = false) : MarkerWidget<TData>
    where TData : ProjectileStatusMarkerData
{
    const float HideAlpha = 0.4f;
    const float FriendlySize = 20, HostileSize = 28, PlateSize = 34;

    /// <summary>
    /// The least distance from the middle of an icon to the view's edges, and to panels. Squeezed in between two panels, it would look like
    /// a button.
    /// </summary>
    const float ViewOffset = 30, PanelOffset = 50;

    /// <summary>For each metre by which a projectile lies out of view, it is taken to lie this many further aside.</summary>
    const float Aside = 40;

    /// <summary>A projectile this near to straight astern, given as a sine, can change sides without its marker.</summary>
    const float Sway = 0.25f;

    /// <summary>Metres before the camera.</summary>
    const float MinDistance = 0.1f;

    Shape _Plate = null!;

    /// <summary>The way in which the player has to turn: 1 to the right, -1 to the left.</summary>
    float _Turn = 1;

    /// <summary>How far panels push it from its place; null while it is not in view.</summary>
    Vector2? _Push;

    public Icon Symbol { get; private set; } = null!;

    protected RectTransform View => (RectTransform)Transform.Parent!;

    /// <summary>Half the size of the part of the view in which icons are drawn.</summary>
    Vector2 Room => View.Size / 2 - new Vector2(ViewOffset);

    /// <summary>From the projectile to the middle of the icon.</summary>
    protected Vector2 Lift => new(0, lift);

    protected virtual bool HasPlate(TData data) => data.IsThreat;

    /// <summary>The first place on the line to the middle of the view, which is 0, that lies in none of the panels.</summary>
    public static Vector2 OutsidePanels(Vector2 place, List<Rect> panels, float margin = 0)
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

    protected override void OnEnabled() => _Push = null;

    protected override void HandleData(TData data)
    {
        if (Symbol.IconName != data.Icon)
            Symbol.IconName = data.Icon;
        Symbol.Color = HudKit.ColorOf(data.Side).WithAlpha(data.IsHarmless ? HideAlpha : 1);
        Symbol.RectTransform.SizeDelta = new Vector2(data.Side == Side.Enemy ? HostileSize : FriendlySize);
        _Plate.Shown(HasPlate(data));

        if ((staysInView || data.IsThreat) && Camera.Main is { } camera)
            StayInView(camera, data.WorldPosition);
        ComeOutOfPanels();
    }

    /// <summary>
    /// While the projectile is abeam or astern, its marker waits at about mid-height on the side to which the player has to turn. From
    /// there it slides along the edge to where the projectile comes into view.
    /// </summary>
    void StayInView(Camera camera, Vector3 position)
    {
        var place = camera.Transform.InverseTransformPoint(position);
        if (place.Z > 0 || MathF.Abs(place.X) > place.Length() * Sway)
            _Turn = MathF.CopySign(1, place.X);
        float outside = MathF.Abs(place.X) - place.Z * camera.HalfView * camera.Aspect;
        place.X += _Turn * Maths.AtLeast(outside, 0) * Aside;
        place.Z = Maths.AtLeast(place.Z, MinDistance);

        var shown = TransformPosition(camera.Transform.TransformPoint(place));
        var reach = Vector2.Abs(shown) / Room;
        Transform.LocalPosition = new Vector3(shown / Maths.AtLeast(MathF.Max(reach.X, reach.Y), 1), 0);
    }

    /// <summary>Where panels end, the way out of them can jump, so a marker that is already shown glides there.</summary>
    void ComeOutOfPanels()
    {
        var place = Transform.LocalPosition.AsVector2() + Lift;
        if (!View.Rect.Grown(ViewOffset).Contains(place))
        {
            _Push = null;
            return;
        }

        place = Vector2.Clamp(place, -Room, Room);
        var aside = OutsidePanels(place, PanelsInView.Of(View).Panels, PanelOffset) - place;
        if (_Push is { } last)
            aside = Motion.Chase(last, aside, FrameSeconds);
        var shown = Vector2.Clamp(place + aside, -Room, Room);
        _Push = shown - place;
        Transform.LocalPosition = new Vector3(shown - Lift, 0);
    }
}

public sealed class TorpedoStatusMarkerWidget() : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(lift: 32);

/// <summary>Even the marker of a missile that is no threat slides along the edge of the screen instead of leaving the view.</summary>
public sealed class ProjectileStatusMarkerWidget()
    : BaseProjectileMarkerWidget<ProjectileStatusMarkerData>(lift: 34, staysInView: true);

/// <summary>A mine where it lies, a line from there up to the surface, and a ring that runs down once it has found a target.</summary>
public sealed class NavalMineStatusMarkerWidget() : BaseProjectileMarkerWidget<NavalMineStatusMarkerData>(lift: 0)
{
    /// <summary>Metres from the followed unit between which a friendly mine fades.</summary>
    const float FadesFrom = 50, GoneAt = 200;
    const float LineWidth = 2;

    CanvasGroup _Group = null!;
    Shape _Line = null!, _Surface = null!;
    Ring _Timer = null!;

    protected override bool HasPlate(NavalMineStatusMarkerData data) => data.Side == Side.Enemy;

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
        _Line.Color = Symbol.Color;
        _Surface.Color = Symbol.Color;
        _Line.RectTransform.SizeDelta = new Vector2(LineWidth, Maths.AtLeast(rise, 0));
        _Surface.RectTransform.AnchoredPosition = new Vector2(0, rise);
        _Timer.Object.Active = data.Activated;
        _Timer.Fill = data.TimerValue;

        float distance = Vector3.Distance(data.WorldPosition, data.CameraTargetPosition);
        _Group.Alpha = data.Side == Side.Enemy ? 1 : Maths.InverseLerp(GoneAt, FadesFrom, distance);
    }
}
