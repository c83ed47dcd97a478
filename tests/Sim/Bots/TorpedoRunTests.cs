using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Bots.Tasks;
using Zeph.Tests.Weapons;

namespace Zeph.Tests.Bots;

/// <summary>Torpedoes from the origin at a ship 100 m to the north, and a sandbank that is too low to stop a shell.</summary>
public sealed class TorpedoRunTests : IDisposable
{
    const float BankRadius = 200, BankTop = 0.5f;

    readonly GunDeck _Deck = new("brontavel");

    public void Dispose() => _Deck.Dispose();

    [Theory]
    [InlineData(0, 50, 0, 0, false)]
    [InlineData(0, 130, 0, 0, true)]
    [InlineData(25, 50, 0, 0, true)]
    [InlineData(25, 50, 5, 0, false)]
    [InlineData(25, 50, 0, -5, true)]
    [InlineData(0, 0, 0, 12, false)]
    [InlineData(0, -60, 0, 12, true)]
    public void A_captain_sends_torpedoes_only_where_they_find_water(float bankX, float bankZ, float targetSpeed, float height, bool runs)
    {
        var world = _Deck.World;
        var bank = world.Create(new TransformData(new Vector3(bankX, BankTop - BankRadius, bankZ)));
        world.Add(bank, new BodyCollider(ColliderShape.Sphere(BankRadius), new CollisionFilter(PhysicsCategoryConfig.Ground)));
        var target = world.Create(new WorldMatrix(Matrix4x4.CreateTranslation(0, 0, 100)));
        world.Add(target, new BodyVelocity { Linear = new Vector3(targetSpeed, 0, 0) });
        var unit = world.Create(new WorldMatrix(Matrix4x4.CreateTranslation(0, height, 0)));
        world.Add(unit, world.Get<GameEntityId>(_Deck.Ship));
        _Deck.Battle.Step();

        Assert.Equal(runs, Runs<UnguidedTorpedoLauncherTag>());
        Assert.Equal(runs, Runs<TorpedoLauncherTag>());
        Assert.True(Runs<TurretTag>());

        bool Runs<TKind>() where TKind : IComponent =>
            world.HasWaterToRun(unit, world.FirstWeaponOf(_Deck.GroupWith<TKind>()), target);
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0, 5, true)]
    [InlineData(-23, 5, false)]
    public void A_captain_spares_a_friend_who_will_be_in_the_way(float east, float speed, bool runs)
    {
        const byte Friend = 2, Enemy = 1;
        var world = _Deck.World;
        var friend = _Deck.Battle.Spawn(player: Friend, change: request => request.SpawnPosition = new Vector3(east, 0, 50));
        var target = _Deck.Battle.Spawn(player: Enemy, change: request => request.SpawnPosition = new Vector3(0, 0, 100));
        world.Get<BodyVelocity>(friend) = new BodyVelocity(speed * Vectors.Right);

        Assert.Equal(runs, world.HasWaterToRun(_Deck.Ship, world.FirstWeaponOf(_Deck.GroupWith<UnguidedTorpedoLauncherTag>()), target));
    }
}
