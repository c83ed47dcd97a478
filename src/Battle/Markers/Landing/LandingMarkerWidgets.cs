using Quill.UI.Interpolators;
using Quill.UI.Markers;
using Zeph.Markers.Status;
using Zeph.UI;

namespace Zeph.Markers.Landing;

/// <summary>A point's name on a pin, in the colour of its holder. It grows out of the point, and folds back into it.</summary>
public sealed class LandingPointMarkerWidget : MarkerWidget<LandingPointMarkerData>
{
    const float WrappedScale = 0.6f;

    Shape _Plate = null!;
    Text _Name = null!;
    UIInterpolatorDriver _Driver = null!;

    protected override MarkerWidgetAnimationProcessor AnimationProcessor => field ??= new UIInterpolatorAnimationProcessor(this);

    protected override void OnCreated()
    {
        _Driver = this.DrivenBy(new UICurveInterpolatorDriver { TransitionTime = Motion.PanelIn }, new UIScaleInterpolator());
        _Plate = this.Plate(Palette.Ink900.WithAlpha(0.82f), 6).Sized(44, 28).At(Anchor.Center, 0, 0, Anchor.Bottom);
        _Name = _Plate.Label("", TextStyle.Label);
    }

    protected override void HandleData(LandingPointMarkerData data)
    {
        _Name.Literal = data.Name;
        _Name.Color = data.Color;
        _Plate.Bordered(data.Color, 2);
        if (Visible)
            _Driver.SetTargetFraction(data.IsWrapped ? WrappedScale : 1);
    }
}

/// <summary>
/// A zone's letter in a ring with a piece for each point, and its distance. It shrinks as the player closes in, and folds away for the
/// markers of its points.
/// </summary>
public sealed class LandingZoneMarkerWidget : MarkerWidget<LandingZoneMarkerData>, ICaption
{
    const float Diameter = 46, GapDegrees = 14, DistanceWidth = 72, DistanceHeight = 20;

    /// <summary>Metres at which it is smallest and largest.</summary>
    const float MinDistance = 70, MaxDistance = 200, MinScale = 0.75f;

    [Dependency] readonly DistanceService _DistanceService = null!;

    readonly List<Ring> _Segments = [];
    readonly DistanceText _DistanceText = new();
    Shape _Disc = null!;
    Text _Name = null!, _Distance = null!;
    CaptionStack? _Stack;

    public RectTransform Body { get; private set; } = null!;
    public Rect Place => new(-DistanceWidth / 2, -DistanceHeight, DistanceWidth, DistanceHeight + Diameter);
    public Vector2 Aside { get; set; }
    public (CaptionKind Kind, float Distance, uint GameId) Rank { get; private set; }

    protected override MarkerWidgetAnimationProcessor AnimationProcessor => field ??= new UIInterpolatorAnimationProcessor(this);

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        this.DrivenBy(new UICurveInterpolatorDriver { TransitionTime = Motion.PanelIn }, new UIScaleInterpolator());
        Body = this.Box("body");
        _Disc = Body.Disc(Palette.Ink900.WithAlpha(0.78f), Diameter).At(Anchor.Center, 0, DistanceHeight, Anchor.Bottom);
        _Name = _Disc.Label("", TextStyle.PanelTitle, Color.White);
        var plate = Body.Plate(Palette.Ink900.WithAlpha(0.7f), 6).Sized(DistanceWidth, DistanceHeight)
            .At(Anchor.Center, 0, 0, Anchor.Bottom);
        _Distance = plate.Label("", TextStyle.Label with { Tabular = true }, Color.White);
    }

    protected override void OnEnabled()
    {
        Aside = default;
        Body.Shown(true);
        _Stack = CaptionStack.Of(this);
        _Stack?.Captions.Add(this);
    }

    protected override void OnDisabled() => _Stack?.Captions.Remove(this);

    protected override void HandleData(LandingZoneMarkerData data)
    {
        Rank = (CaptionKind.LandingZone, data.Distance, 0);
        _Name.Literal = data.Name;
        _Distance.Literal = _DistanceText.Of(data.Distance, _DistanceService);
        _Disc.Transform.LocalScale = new Vector3(float.Lerp(MinScale, 1, Maths.InverseLerp(MinDistance, MaxDistance, data.Distance)));

        var points = data.TeamZonePoints;
        while (_Segments.Count < points.Count)
            _Segments.Add(_Disc.Ring(Diameter, 4, Color.White));
        for (int index = 0; index < _Segments.Count; index++)
        {
            _Segments[index].Shown(index < points.Count);
            if (index >= points.Count)
                continue;
            _Segments[index].Sweep = 360f / points.Count - GapDegrees;
            _Segments[index].From = 360f / points.Count * (index - 0.5f) + GapDegrees / 2;
            _Segments[index].Color = points[index];
        }
    }
}
