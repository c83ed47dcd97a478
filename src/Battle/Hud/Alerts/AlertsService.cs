using Zeph.Core;
using Zeph.Detection;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Projectiles;

namespace Zeph.Hud.Alerts;

public enum AlertsType { Damage, Missile, HeavyMissile, Torpedo }

/// <summary>Says what threatens a unit that runs on this machine; for any other every value is 0.</summary>
public sealed class AlertsService
{
    const int DamageAlertMilliseconds = 2000;

    static readonly Query _Torpedoes = Query.All<ProjectileTag>()
        .Any<TorpedoProjectileTag, UnguidedTorpedoProjectileTag>().None<DeadTag>();

    [Dependency] readonly World _World = null!;
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;

    /// <summary>The number of missiles or torpedoes that are coming, or 1 for a unit that has just been hurt.</summary>
    public int GetAlertValue(Entity unit, AlertsType type)
    {
        if (!_World.Has<LocalTag>(unit) || _World.Has<DeadTag>(unit) || !_World.TryGet(unit, out ProjectileDangerAlertData danger))
            return 0;

        int sinceDamage = Maths.TicksBetween(danger.LastDamageTimestamp, _TimeSynchronizationService.CurrentServerTimestamp);
        return type switch
        {
            AlertsType.Missile => danger.MissileDangers,
            AlertsType.HeavyMissile => CountHeavyMissiles(unit),
            AlertsType.Torpedo => CountTorpedoes(unit),
            _ => danger.LastDamageTimestamp != 0 && sinceDamage < DamageAlertMilliseconds ? 1 : 0,
        };
    }

    /// <summary>
    /// Counts the heavy missiles that will hit the unit. Its <see cref="ProjectileDangerAlertData.MissileDangers"/> leave them out: those
    /// set off its flares, which cannot draw off what flies at a place.
    /// </summary>
    int CountHeavyMissiles(Entity unit)
    {
        int count = 0;
        foreach (var missile in _World.Each<RocketProjectileTag, ProjectileTrajectoryTargetData>())
        {
            if (_World.CheckProjectileLocalVisible(missile) && _World.WillBlast(missile, unit))
                count++;
        }

        return count;
    }

    int CountTorpedoes(Entity unit)
    {
        int count = 0;
        foreach (var torpedo in _World.Each(_Torpedoes))
        {
            if (_World.CheckProjectileLocalVisible(torpedo) && _World.Threatens(torpedo, unit))
                count++;
        }

        return count;
    }
}
