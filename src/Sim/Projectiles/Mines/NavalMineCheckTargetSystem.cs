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
    static readonly Query _Watching =
        Query.All<NavalMineProjectileTag, SearchTargetNavalMineTag, LocalTag>().None<NavalMineActivatedTag, VirtualTag, RemoveTag>();

    readonly List<Overlap> _Near = [];

    protected override void OnUpdate()
    {
        foreach (var mine in World.Each(_Watching))
        {
            var position = World.Get<TransformData>(mine).Position;
            if (position.Y >= ArmedBelow)
                continue;

            float radius = World.Get<ProjectileSplashDetectionData>(mine).SplashDetectionRadius;
            float top = Maths.AtLeast(ColumnFoot + ColumnRadii * radius, 0);
            World.Bodies.Capsule(position.WithY(ColumnFoot), position.WithY(top), radius, _Units, _Near);
            foreach (var body in _Near)
            {
                if (!World.Has<ShipTag>(body.Entity) || !World.SetsOff(mine, body.Entity))
                    continue;

                World.TryGet(body.Entity, out GameEntityId ship);
                World.Get<NavalMineSyncRequestData>(mine).TargetGameId = ship.Id;
                Later.Disable<SearchTargetNavalMineTag>(mine);
                break;
            }
        }
    }
}
