using Quill.Protocol;

namespace Zeph.Weapons.Firing;

/// <summary>Numbers the muzzles of a new weapon and lists them with its pawn: a shot names its muzzle by that id.</summary>
public sealed class UpdateWeaponSourceIdSystem : EntitySystem
{
    static readonly Query _New = Query.All<UpdateWeaponSourceIdTag, GameEntityId, OwnerData, ShootPivotElement>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_New))
        {
            World.Disable<UpdateWeaponSourceIdTag>(weapon);
            var ofPawn = World.Buffer<PawnShootPivotSource>(World.CarrierOf(weapon));
            byte number = 0;
            foreach (var muzzle in World.Buffer<ShootPivotElement>(weapon))
            {
                uint id = GameEntityIdExtension.GenerateMuzzleGameId(World.Get<GameEntityId>(weapon).Id, ++number);
                World.Add(muzzle.Entity, new GameEntityId { Id = id });
                World.Add(muzzle.Entity, new OwnerData { Entity = weapon });
                World.Add<LastAllocatedId>(muzzle.Entity);
                ofPawn.Add(new PawnShootPivotSource { Value = muzzle.Entity, GameId = id });
            }
        }
    }
}
