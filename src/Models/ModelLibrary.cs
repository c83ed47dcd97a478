using System.Collections.Concurrent;
using Zeph.Models.Ships;
using Zeph.Models.Units;
using Zeph.Models.Weapons;

namespace Zeph.Models;

/// <summary>
/// Makes each model once, at its first use, and keeps it until it is forgotten. Request it on a worker thread to have it ready before it is
/// shown.
/// </summary>
public static class ModelLibrary
{
    const float ShipShadeCell = 0.11f, UnitShadeCells = 48;

    /// <summary>Ships are cached by the instance of their shape, everything else by the shape's values.</summary>
    static readonly ConcurrentDictionary<ShipShape, Lazy<Model>> _Ships = new(ReferenceEqualityComparer.Instance);
    static readonly ConcurrentDictionary<UnitShape, Lazy<Model>> _Units = [];
    static readonly ConcurrentDictionary<(WeaponLook, Livery), (Model YawPart, Model PitchPart)> _Weapons = [];
    static readonly ConcurrentDictionary<UnitShape, Model> _RotorDiscs = [], _RotorBlades = [];
    static readonly ConcurrentDictionary<ProjectileForm, Model> _Projectiles = [];
    static readonly Lazy<Model> _Sling = new(() => new Model(UnitBuilder.Sling()));
    static readonly Lazy<Model> _PortBuoy = new(() => new Model(Buoys.Build(starboard: false)));
    static readonly Lazy<Model> _StarboardBuoy = new(() => new Model(Buoys.Build(starboard: true)));

    public static Model Sling => _Sling.Value;

    public static Model Buoy(bool starboard) => (starboard ? _StarboardBuoy : _PortBuoy).Value;

    public static Model Of(ShipShape ship) => Find(ship).Value;

    public static Model Of(UnitShape unit) => Find(unit).Value;

    /// <summary>The model, which is made when its value is first read.</summary>
    public static Lazy<Model> Find(ShipShape ship) =>
        _Ships.GetOrAdd(ship, shape => new Lazy<Model>(() => new Model(Shipyard.Build(shape), ShipShadeCell)));

    /// <inheritdoc cref="Find(ShipShape)"/>
    public static Lazy<Model> Find(UnitShape unit) => _Units.GetOrAdd(unit, shape =>
        new Lazy<Model>(() => new Model(UnitBuilder.Build(shape), MathF.Min(ShipShadeCell, shape.Length / UnitShadeCells))));

    /// <summary>A plain body that takes almost no time to make, to be shown until the model is ready.</summary>
    public static Model StandInFor(ShipShape ship) => new(StandIn.Of(ship));

    /// <inheritdoc cref="StandInFor(ShipShape)"/>
    public static Model StandInFor(UnitShape unit) => new(StandIn.Of(unit));

    public static (Model YawPart, Model PitchPart) Of(WeaponLook weapon, Livery livery) => _Weapons.GetOrAdd((weapon, livery), _ =>
    {
        var parts = Armoury.Build(weapon, livery);
        return (new Model(parts.YawPart), new Model(parts.PitchPart));
    });

    public static Model RotorDiscsOf(UnitShape helicopter) =>
        _RotorDiscs.GetOrAdd(helicopter, shape => new Model(UnitBuilder.RotorDiscs(shape)));

    public static Model RotorBladeOf(UnitShape helicopter) =>
        _RotorBlades.GetOrAdd(helicopter, shape => new Model(UnitBuilder.RotorBlade(shape)));

    public static Model Of(ProjectileForm projectile) => _Projectiles.GetOrAdd(projectile, form => new Model(Ordnance.Build(form)));

    /// <summary>Drops the models of ships, units and weapons that are not shown anywhere. They are made again if needed.</summary>
    public static void ForgetUnused()
    {
        Forget(_Ships, model => IsUnused(model));
        Forget(_Units, model => IsUnused(model));
        Forget(_Weapons, parts => !parts.YawPart.IsShown && !parts.PitchPart.IsShown);

        static bool IsUnused(Lazy<Model> model) => model is { IsValueCreated: true, Value.IsShown: false };
    }

    static void Forget<TKey, T>(ConcurrentDictionary<TKey, T> models, Predicate<T> which) where TKey : notnull
    {
        foreach (var entry in models)
        {
            if (which(entry.Value))
                models.TryRemove(entry);
        }
    }
}
