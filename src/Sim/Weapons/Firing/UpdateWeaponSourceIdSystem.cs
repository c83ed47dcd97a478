using Quill.Protocol;

namespace Zeph.Weapons.Firing;

/// <summary>Numbers the muzzles of a new weapon and lists them with its pawn: a shot names its muzzle by that id.</summary>
public sealed class UpdateWeaponSourceIdSystem : EntitySystem
{
    const uint MsPerNumber = 1000;

    static readonly Query _New = Query.All<UpdateWeaponSourceIdTag, GameEntityId, OwnerData, ShootPivotElement>();

    /// <summary>
    /// The number from which new muzzles continue. A player who comes back to a battle has new weapons, while missiles of the old ones are
    /// still in flight. No launcher fires one a second, so the room's seconds are past their numbers.
    /// </summary>
    LastAllocatedId Beginning => new()
    {
        Id = World.TryGetSingleton(out ServerTime time) ? (uint)time.ServerTimestamp / MsPerNumber % GameEntityIdExtension.MaxProjectileId : 0,
    };

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_New))
        {
            World.Disable<UpdateWeaponSourceIdTag>(weapon);
            var ofPawn = World.Buffer<PawnShootPivotSource>(World.CarrierOf(weapon));
            byte number = 0;
            foreach (var muzzle in World.Buffer<ShootPivotElement>(weapon))
            {
                number++;
                uint id = GameEntityIdExtension.GenerateMuzzleGameId(World.Get<GameEntityId>(weapon).Id, number);
                World.Add(muzzle.Entity, new GameEntityId { Id = id });
                World.Add(muzzle.Entity, new OwnerData { Entity = weapon });
                World.Add(muzzle.Entity, Beginning);
                ofPawn.Add(new PawnShootPivotSource { Value = muzzle.Entity, GameId = id });
            }
        }
    }
}
