using Vantor.Bodies;
using Zeph.Projectiles.Casting;

namespace Zeph.Projectiles.Mines;

/// <summary>The client that laid a mine watches the water above it for an enemy ship.</summary>
public sealed class NavalMineCheckTargetSystem : EntitySystem
{
    /// <summary>A mine is armed once it has sunk below this height.</summary>
    const float ArmedBelow = -1;

    /// <summary>The watched column begins at this height, and is this many of its radii tall but reaches at least the surface.</summary>
    const float ColumnFoot = -7, ColumnRadii = 2.1f;

    static readonly CollisionFilter _Units = Blast.Filter with { CollidesWith = PhysicsCategoryConfig.TargetsCast };
    static readonly Query _Mines =
        Query.All<NavalMineProjectileTag, SearchTargetNavalMineTag, LocalTag>().None<NavalMineActivatedTag, VirtualTag, RemoveTag>();

    readonly List<Overlap> _Near = [];

    /// <summary>The mine whose column is searched; a field, so that the delegate below is allocated only once.</summary>
    Entity _Watching;

    Func<Entity, bool> WakesMine => field ??= body => World.Has<ShipTag>(body) && World.SetsOff(_Watching, body);

    protected override void OnUpdate()
    {
        foreach (var mine in World.Each(_Mines))
        {
            var position = World.Get<TransformData>(mine).Position;
            if (position.Y >= ArmedBelow)
                continue;

            float radius = World.Get<ProjectileSplashDetectionData>(mine).SplashDetectionRadius;
            float top = Maths.AtLeast(ColumnFoot + ColumnRadii * radius, 0);
            _Watching = mine;
            if (!World.Bodies.OverlapCapsule(position.WithY(ColumnFoot), position.WithY(top), radius, _Units, _Near, WakesMine))
                continue;

            World.TryGet(_Near[0].Entity, out GameEntityId ship);
            World.Get<NavalMineSyncRequestData>(mine).TargetGameId = ship.Id;
            Later.Disable<SearchTargetNavalMineTag>(mine);
        }
    }
}
