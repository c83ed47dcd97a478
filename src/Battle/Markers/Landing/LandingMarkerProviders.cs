using Quill.Signals;
using Quill.UI.Markers;
using Zeph.Air;
using Zeph.Air.Landing;
using Zeph.Markers.Radar;
using Zeph.Net.Pawns;
using Zeph.Prefabs;
using Zeph.Weapons;

namespace Zeph.Markers.Landing;

/// <summary>What the marker over a landing point says.</summary>
public sealed class LandingPointMarkerData : MarkerData
{
    public string Name = "";
    public Color Color;

    /// <summary>Whether vehicles are on their way to the point or there. The pin then shrinks, since they have their own plate.</summary>
    public bool IsWrapped;
}

/// <summary>What the marker over a landing zone says.</summary>
public sealed class LandingZoneMarkerData : MarkerData
{
    public string Name = "";
    public List<Color> TeamZonePoints = [];
    public float Distance;
}

/// <summary>A marker over a place where troops can land. Lessons switch these off and on.</summary>
public abstract class LandingPlaceMarkerProvider<TWidget, TData>(MarkerLayer layer) : EntityMarkerProvider<TWidget, TData>(layer)
    where TWidget : MarkerWidget where TData : MarkerData, new()
{
    [Dependency] protected readonly LandingDataProviderService LandingDataProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    bool _Enabled = true;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SignalBus.Subscribe<LandingZoneMarkerEnableSignal>(signal => _Enabled = signal.Enable, this);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _SignalBus.UnSubscribeFromAll(this);
        base.CleanUpView(world, entity);
    }

    protected override bool IsShown() => _Enabled && IsBeforeCamera;
}

/// <summary>The marker over each point of the zone that the selected landing can reach now.</summary>
public sealed class LandingPointMarkerProvider()
    : LandingPlaceMarkerProvider<LandingPointMarkerWidget, LandingPointMarkerData>(MarkerLayers.LandingPoint)
{
    const float Height = 2.5f;

    protected override bool IsShown() => LandingDataProvider.GetActiveZoneId() == World.Get<LandingPointData>(Entity).LandingZoneId
        && base.IsShown();

    protected override void RefreshData(LandingPointMarkerData data)
    {
        if (!World.TryGet(Entity, out LandingPointData point))
            return;
        data.WorldPosition = Transform.Position + Vectors.Up * Height;
        data.Name = point.Name;
        data.Color = LandingColors.Of(World, point);
        data.IsWrapped = !World.Buffer<LandedVehicleElement>(Entity).IsEmpty;
    }
}

/// <summary>The marker over a zone near a unit that has troops to land, until the markers of its points take over.</summary>
public sealed class LandingZoneMarkerProvider()
    : LandingPlaceMarkerProvider<LandingZoneMarkerWidget, LandingZoneMarkerData>(MarkerLayers.LandingZone)
{
    const float Height = 6;

    /// <summary>
    /// Metres within which a zone is marked. With a landing selected it is marked at any distance, since the player needs to find one.
    /// </summary>
    const float VisionDistance = 200;

    float Distance => DistanceTo(Transform.Position);

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        Data.Name = LandingSites.LetterOf(world.Get<LandingZoneData>(entity).LandingZoneId).ToString();
    }

    protected override bool IsShown()
    {
        if (!World.Has<LandingSourcePawn>(Controlled) || LandingDataProvider.GetActiveZoneId() != ActiveLandingZoneData.NoZone)
            return false;

        bool isWanted = false;
        foreach (var element in World.Buffer<SocketGroupElementData>(Controlled))
        {
            var group = element.Entity;
            isWanted |= World.HasTroopsOnBoard(group)
                && (World.IsEnabled<SelectedSocketGroupTag>(group) || Distance <= VisionDistance);
        }
        return isWanted && !World.Has<OnLandingTask>(Controlled) && base.IsShown();
    }

    protected override void RefreshData(LandingZoneMarkerData data)
    {
        if (!World.TryGetBuffer<LandingPointElement>(Entity, out var points))
            return;
        data.WorldPosition = Transform.Position + Vectors.Up * Height;
        data.Distance = Distance;
        data.TeamZonePoints.Clear();
        foreach (var point in points)
            data.TeamZonePoints.Add(LandingColors.Of(World, World.Get<LandingPointData>(point.Entity)));
    }
}

/// <summary>A zone with a free point on the radar, while the player controls a unit that has troops to land.</summary>
public sealed class MiniMapLandingZoneMarkerProvider() : MinimapMarkerProvider(MarkerLayers.MiniMapLandingZone)
{
    protected override MinimapLook Look => new(MarkerTemplates.ZoneIcon, Size, LandingColors.Neutral);
    protected override (Vector3 Position, Vector3 Forward) Pose => (Transform.Position, Upright);

    protected override bool IsShown() => base.IsShown() && HasTroopsToLand() && !World.FreePointOf(Entity).IsNull;

    bool HasTroopsToLand()
    {
        if (!World.Has<LandingSourcePawn>(Controlled))
            return false;
        foreach (var group in World.Buffer<SocketGroupElementData>(Controlled))
        {
            if (World.HasTroopsOnBoard(group.Entity))
                return true;
        }
        return false;
    }
}
