using Zeph.Hud.Widgets;
using Zeph.UI;

namespace Zeph.Markers.Status;

/// <summary>The plate over a unit.</summary>
public abstract class StatusMarkerWidget<TData>(CaptionKind kind) : UnitMarkerWidget<TData>, ICaption where TData : PawnStatusMarkerData
{
    /// <summary>To the frame around the unit.</summary>
    const float Gap = 6;

    TData? _Shown;
    CaptionStack? _Stack;

    public ShipLabel Label { get; private set; } = null!;
    public RectTransform Body => Label.RectTransform;
    public (CaptionKind Kind, float Distance, uint GameId) Rank { get; private set; }

    public Rect Place
    {
        get
        {
            var room = Label.Room;
            return new Rect(Body.SizeDelta.X / 2 - room.X, Frame.Y / 2 + Gap, room.X, room.Y);
        }
    }

    public Vector2 Frame { get; private set; }
    public Vector2 Aside { get; set; }

    /// <summary>A ship always has its own plate, and so has the target.</summary>
    public bool CanSpeakFor(ICaption other) => kind is CaptionKind.Unit
        && other is StatusMarkerWidget<TData> { _Shown: { Detailed: false } unit }
        && _Shown is { Detailed: false } own && (own.ClassIco, own.Side) == (unit.ClassIco, unit.Side);

    public void ShowSum(int amount) => Label.ShowCount(amount);

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        Label = new ShipLabel(this, isShip: kind is CaptionKind.Ship);
    }

    protected override void OnEnabled()
    {
        Aside = default;
        Body.Shown(true);
        _Stack = CaptionStack.Of(this);
        _Stack?.Captions.Add(this);
    }

    protected override void OnDisabled()
    {
        _Shown = null;
        _Stack?.Captions.Remove(this);
    }

    protected override void HandleData(TData data)
    {
        Rank = (data.Detailed ? CaptionKind.Target : kind, data.Distance, data.GameId);
        Frame = FrameOf(data);
        Label.Identify(data.ClassIco, data.Side);
        Label.Show(data.NormalizedHealth, data.Detailed, FrameSeconds);

        // The last unit's hull must not seem to drain into this one's.
        if (_Shown != data)
            Label.Snap();
        _Shown = data;

        // Where plates overlap, the target's must be the one that can be read.
        if (data.Detailed && Object.Parent is { Children: var markers } && markers[^1] != Object)
            Object.SiblingIndex = markers.Count - 1;
    }
}

public sealed class PawnStatusMarkerWidget() : StatusMarkerWidget<PawnStatusMarkerData>(CaptionKind.Unit);

public sealed class ShipStatusMarkerWidget() : StatusMarkerWidget<ShipStatusMarkerData>(CaptionKind.Ship)
{
    [Dependency] readonly DistanceService _DistanceService = null!;

    readonly DistanceText _Distance = new();

    protected override void HandleData(ShipStatusMarkerData data)
    {
        string distance = data.IsFollowed ? "" : _Distance.Of(data.Distance, _DistanceService);
        Label.Describe(data.NickName, data.ShipName, distance, data.MarkedTarget);
        base.HandleData(data);
    }
}
