using Quill.UI.Markers;
using Vantor.Interface;
using VantorDI;
using Zeph.Hud.Widgets;
using Zeph.UI;

namespace Zeph.Markers.Status;

/// <summary>The plate over a unit.</summary>
public abstract class StatusMarkerWidget<TData>(bool isShip) : MarkerWidget<TData>, IPlate where TData : PawnStatusMarkerData
{
    TData? _Shown;
    PlateStack? _Stack;

    public ShipLabel Label { get; private set; } = null!;
    public (bool IsUnit, float Distance, uint GameId) Rank { get; private set; }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        Label = new ShipLabel(this, isShip);
        this.Add(new ClearOfPanels { Marker = Label.RectTransform });
    }

    protected override void OnEnabled()
    {
        _Stack = Object.Parent?.Get<PlateStack>() ?? Object.Parent?.Add(new PlateStack());
        _Stack?.Plates.Add(this);
    }

    protected override void OnDisabled()
    {
        _Shown = null;
        _Stack?.Plates.Remove(this);
    }

    protected override void HandleData(TData data)
    {
        Rank = (!isShip, data.Distance, data.GameId);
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

public sealed class PawnStatusMarkerWidget() : StatusMarkerWidget<PawnStatusMarkerData>(isShip: false);

public sealed class ShipStatusMarkerWidget() : StatusMarkerWidget<ShipStatusMarkerData>(isShip: true)
{
    [Dependency] readonly DistanceService _DistanceService = null!;

    readonly DistanceText _Distance = new();

    protected override void HandleData(ShipStatusMarkerData data)
    {
        Label.Describe(data.NickName, data.ShipName, _Distance.Of(data.Distance, _DistanceService), data.MarkedTarget);
        base.HandleData(data);
    }
}
