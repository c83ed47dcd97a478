using Quill.UI.Markers;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Markers.Projectiles;

public class ProjectileStatusMarkerData : MarkerData
{
    public string Icon = "";
    public Side Side;

    /// <summary>Whether the projectile cannot touch the followed unit: its marker is faint.</summary>
    public bool IsHarmless;

    /// <summary>Whether the controlled unit has to evade the projectile. It is then marked even while it is out of view.</summary>
    public bool IsThreat;
}

public sealed class NavalMineStatusMarkerData : ProjectileStatusMarkerData
{
    public bool Activated;

    /// <summary>From 1 when it has found a target to 0 when it bursts.</summary>
    public float TimerValue;
    public Vector3 CameraTargetPosition;
}

/// <summary>Marks a projectile that has left its launcher, and is the player's own or has been detected.</summary>
public abstract class BaseProjectileMarkerProvider<TWidget, TData>(string icon)
    : EntityMarkerProvider<TWidget, TData>(MarkerLayers.ProjectileStatus)
    where TWidget : MarkerWidget where TData : ProjectileStatusMarkerData, new()
{
    /// <summary>See <see cref="ProjectileStatusMarkerData.IsThreat"/>.</summary>
    protected virtual bool IsThreat => World.Threatens(Entity, Controlled);

    protected override bool IsShown() => World.IsEnabled<ProjectileLaunchedTag>(Entity)
        && (World.CheckLocalVisible(Entity) || Side == Side.Self) && (IsBeforeCamera || IsThreat);

    protected override void RefreshData(TData data)
    {
        base.RefreshData(data);
        data.Icon = icon;
        data.Side = Side;
        data.IsThreat = IsThreat;
    }
}

/// <summary>Other players' missiles are marked only while they fly at the controlled unit or another of its squadron.</summary>
public sealed class ProjectileStatusMarkerProvider()
    : BaseProjectileMarkerProvider<ProjectileStatusMarkerWidget, ProjectileStatusMarkerData>("rocket")
{
    /// <summary>The anti-air missiles that the player's ship launches by herself would only clutter the sky.</summary>
    protected override bool IsShown() => base.IsShown() && (Side == Side.Self ? !World.IsFiredAutomatically(Entity) : IsThreat);
}

/// <summary>A heavy missile is everybody's concern.</summary>
public sealed class NukeStatusMarkerProvider()
    : BaseProjectileMarkerProvider<ProjectileStatusMarkerWidget, ProjectileStatusMarkerData>("heavy_rocket");

public sealed class TorpedoStatusMarkerProvider()
    : BaseProjectileMarkerProvider<TorpedoStatusMarkerWidget, ProjectileStatusMarkerData>("guided_torpedo");

/// <summary>Marked once it is armed, and an enemy's faintly while it runs above or below the followed unit.</summary>
public sealed class UnguidedTorpedoStatusMarkerProvider()
    : BaseProjectileMarkerProvider<TorpedoStatusMarkerWidget, ProjectileStatusMarkerData>("torpedo")
{
    [Dependency] readonly CameraTargetTagProvider _CameraTargetTagProvider = null!;

    protected override bool IsShown() => base.IsShown()
        && World.TryGet(Entity, out UnguidedTorpedoViewData run) && Vector3.Distance(run.Position, run.SourcePosition) >= run.MinRange;

    protected override void RefreshData(ProjectileStatusMarkerData data)
    {
        base.RefreshData(data);
        data.IsHarmless = Side == Side.Enemy && World.PassesInHeight(Entity, _CameraTargetTagProvider.CameraTargetPosition);
    }
}

public sealed class NavalMineStatusMarkerProvider()
    : BaseProjectileMarkerProvider<NavalMineStatusMarkerWidget, NavalMineStatusMarkerData>("mine")
{
    /// <summary>Metres within which mines lie in one place. A ship at rest drops one after another there.</summary>
    const float OnePlace = 3;

    static readonly Query _Mines = Query.All<NavalMineProjectileTag, TransformData, TeamData>().None<RemoveTag>();

    [Dependency] readonly CameraTargetTagProvider _CameraTargetTagProvider = null!;

    /// <summary>It is marked where it lies, or not at all.</summary>
    protected override bool IsThreat => false;

    /// <summary>
    /// The marker reaches up to the surface, which can be behind a camera that looks down while the mine is in front of it.
    /// </summary>
    protected override bool IsShown() => base.IsShown() && LiesBeforeCamera(Transform.Position.WithY(0)) && !IsNeighbourMarked();

    protected override void RefreshData(NavalMineStatusMarkerData data)
    {
        base.RefreshData(data);
        World.TryGet(Entity, out DelayCastingHitData fuse);
        data.Activated = World.IsEnabled<NavalMineActivatedTag>(Entity);
        data.TimerValue = fuse.OriginDelay > 0 ? fuse.DelayTime / fuse.OriginDelay : 1;
        data.CameraTargetPosition = _CameraTargetTagProvider.CameraTargetPosition;
    }

    /// <summary>Only one of the mines in one place is marked: an activated one, if there is any.</summary>
    bool IsNeighbourMarked()
    {
        bool isWoken = World.IsEnabled<NavalMineActivatedTag>(Entity);
        foreach (var mine in World.Each(_Mines))
        {
            bool isNeighbour = mine != Entity && World.TeamOf(mine) == World.TeamOf(Entity) && World.CheckProjectileLocalVisible(mine)
                && Vector3.Distance(World.PositionOf(mine), World.PositionOf(Entity)) < OnePlace;
            bool isNeighbourWoken = World.IsEnabled<NavalMineActivatedTag>(mine);
            if (isNeighbour && (isNeighbourWoken == isWoken ? mine.Index < Entity.Index : isNeighbourWoken))
                return true;
        }

        return false;
    }
}
