using Quill.Composition;
using Quill.Protocol.Messages;
using Quill.Signals;
using Vantor.Entities;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Tests;

/// <summary>Puts mines where a test needs them, instead of waiting until a ship passes there.</summary>
static class MineLaying
{
    /// <summary>Makes a player's ship drop one of its mines beside another, as if it had passed there.</summary>
    public static void LayMine(this World world, byte player, Entity victim)
    {
        var layer = world.MainPawnOf(player);
        uint muzzle = world.Buffer<PawnShootPivotSource>(layer).First(muzzle => IsForMines(world.OwnerOf(muzzle.Value))).GameId;
        CompositionRoot.Container.Require<SignalBus>().FireSignal(new ShootData
        {
            ProjectileId = muzzle + 1,
            Position = world.PositionOf(victim) + new Vector3(6, 1, 0),
            ShootTimestamp = CompositionRoot.Container.Require<TimeSynchronizationService>().CurrentServerTimestamp,
        });

        bool IsForMines(Entity weapon) =>
            world.TryGet(weapon, out FiredProjectileData fired) && world.Has<NavalMineProjectileTag>(fired.ProjectileEntity);
    }
}
