using System.Collections;
using Quill.Messaging;
using Quill.Protocol.Messages;
using Quill.Signals;
using Quill.Toolbox;

namespace Zeph.Net.Shooting;

/// <summary>Plays another client's shot. Only some shots of a rapid-fire gun are sent; those in between are filled in here.</summary>
public sealed class ShootResponseHandler : MessageHandler<ShootMessageResponse>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    // Null at first: messages arrive while the battle is still loading.
    [Dependency] readonly World? _World;
    [Dependency] readonly ShootService? _ShootService;

    public override void MessageReceived(ShootMessageResponse message, MessageHeader header)
    {
        if (_World is not { IsDisposed: false } world || _ShootService is null)
            return;
        if (message.Mines is { } mines)
            _ShootService.SetMines(mines);
        if (message.Data is not { } shot || _ShootService.IsLocal(shot.ProjectileId) || _ShootService.HasMine(shot))
            return;

        _SignalBus.FireSignal(shot);
        var weapon = _ShootService.WeaponOf(shot.ProjectileId);
        if (ShootService.IsReadable(shot) && world.TryGet(weapon, out FakeShotRechargingData fake) && fake.FakeShotCooldownTime > 0)
            _VantorEventProvider.Start(FakeShots(world, weapon, shot, fake.FakeShotCooldownTime));
    }

    IEnumerator FakeShots(World world, Entity weapon, ShootData real, float interval)
    {
        int count = Maths.RoundToInt(world.Get<RechargingData>(weapon).ShootCooldownTime / interval) - 1;
        world.TryGet(weapon, out TurretDispersionData dispersion);
        var dice = new SeededRandom(real.ProjectileId);
        var rotation = Rotations.Euler(real.Rotation);
        for (int index = 1; index <= count; index++)
        {
            yield return Wait.Seconds(interval);
            if (!world.IsLiving(world.CarrierOf(weapon)))
                yield break;

            rotation = TurretDispersion.GetRandomizedRotation(rotation, dispersion, ref dice);
            _SignalBus.FireSignal(new ShootData
            {
                Position = real.Position,
                Rotation = rotation.ToEuler(),
                ShootTimestamp = unchecked(real.ShootTimestamp + index * interval.SecondsToTicks()),
                ProjectileId = real.ProjectileId,
                AttachedData = real.AttachedData,
                IsFakeShot = true,
            });
        }
    }
}
