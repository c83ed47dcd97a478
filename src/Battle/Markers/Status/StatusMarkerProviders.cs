using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.UI.Markers;
using Vantor.Drawing;
using Zeph.Abilities.Kinds;
using Zeph.Core;
using Zeph.Hud.Widgets;
using Zeph.Physics;
using Zeph.UI.Markers;
using Zeph.Weapons;

namespace Zeph.Markers.Status;

/// <summary>What the plate over any unit says.</summary>
public class PawnStatusMarkerData : UnitMarkerData
{
    public string ClassIco = "";
    public Side Side;
    public uint GameId;
    public float NormalizedHealth;

    /// <summary>From the player's unit, in metres. All of a squadron are as far off as their leader.</summary>
    public float Distance;

    /// <summary>Whether the local player aims at the unit.</summary>
    public bool Detailed;
}

/// <summary>What the plate over a ship adds.</summary>
public sealed class ShipStatusMarkerData : PawnStatusMarkerData
{
    public string NickName = "", ShipName = "";
    public bool MarkedTarget;

    /// <summary>Whether the player commands or watches the ship. No distance is shown then.</summary>
    public bool IsFollowed;
}

/// <summary>The plate over a living unit that the player sees, unless the camera sits right behind it.</summary>
public abstract class StatusMarkerProvider<TWidget, TData>(MarkerLayer layer) : UnitMarkerProvider<TWidget, TData>(layer)
    where TWidget : MarkerWidget where TData : PawnStatusMarkerData, new()
{
    const float CameraNear = 50;

    [Dependency] readonly IVisionService _VisionService = null!;

    public required string Icon { get; init; }

    bool IsAimedAt => World.TryGet(Controlled, out TargetData aim) && aim.Target == Entity;

    protected override bool IsShown() =>
        World.TryGet(Entity, out PawnMarkerViewData status) && !status.IsDead && _VisionService.IsEntityVisible(Entity)
        && IsBeforeCamera
        && !(IsFollowed(status) && Vector3.Distance(Camera.Main!.Transform.Position, Transform.Position) <= CameraNear);

    protected override void RefreshData(TData data)
    {
        base.RefreshData(data);
        World.TryGet(Entity, out PawnMarkerViewData status);
        data.ClassIco = Icon;
        data.Side = Side;
        data.GameId = GameId;
        data.Distance = DistanceTo(World.TryGet(status.LeaderEntity, out TransformData leader) ? leader.Position : Transform.Position);
        data.NormalizedHealth = status.MaxHealth > 0 ? status.RawHealth / status.MaxHealth : 1;
        data.Detailed = IsAimedAt;
    }

    /// <summary>A member of a squadron is followed together with its leader.</summary>
    bool IsFollowed(in PawnMarkerViewData status) => World.Has<CameraTargetTag>(Entity) || World.Has<CameraTargetTag>(status.LeaderEntity);
}

/// <summary>The plate over an aircraft, a landing unit or an escort.</summary>
public sealed class PawnStatusMarkerProvider()
    : StatusMarkerProvider<PawnStatusMarkerWidget, PawnStatusMarkerData>(MarkerLayers.PawnStatus);

/// <summary>The plate over a ship.</summary>
public sealed class ShipStatusMarkerProvider() : StatusMarkerProvider<ShipStatusMarkerWidget, ShipStatusMarkerData>(MarkerLayers.ShipStatus)
{
    const string DefaultName = "Default Name ";

    [Dependency] readonly IMarkerStatusProvider? _MarkerStatusProvider;
    [Dependency] readonly PlayerConfigs? _PlayerConfigs;

    BasePlayerInfo? _Captain;

    public required string ShipName { get; init; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        Data.ShipName = ShipName;
        _Captain = _PlayerConfigs?.Players.ElementAtOrDefault(GameId.GetShortPlayerId());
    }

    protected override bool IsShown() => base.IsShown() && _MarkerStatusProvider?.IsMarkerEnabled(GameId) != false;

    protected override void RefreshData(ShipStatusMarkerData data)
    {
        base.RefreshData(data);
        if (World.IsUnderWater(Entity))
            data.ClassIco = "dive";
        data.NickName = _Captain?.Nickname ?? DefaultName;
        data.MarkedTarget = World.IsEnabled<MarkedTargetByLocalPlayerTag>(Entity);
        data.IsFollowed = Entity == Followed;
    }
}
