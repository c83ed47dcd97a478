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
        _Deck.Battle.Step();

        Assert.Equal(runs, Runs<UnguidedTorpedoLauncherTag>());
        Assert.Equal(runs, Runs<TorpedoLauncherTag>());
        Assert.True(Runs<TurretTag>());

        bool Runs<TKind>() where TKind : IComponent =>
            world.HasWaterToRun(unit, world.FirstWeaponOf(_Deck.GroupWith<TKind>()), target);
    }
}
