using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Zeph.Models.Shapes;
using Zeph.Models.Ships;
using Zeph.Models.Units;
using Zeph.Models.Weapons;

namespace Zeph.Models;

/// <summary>Makes each model once, when it is first asked for. Ask on a worker thread to have it ready before it is shown.</summary>
public static class ModelLibrary
{
    const float ShipShadeCell = 0.11f, UnitShadeCells = 48;

    static readonly ConditionalWeakTable<ShipShape, Lazy<Model>> _Ships = [];
    static readonly ConcurrentDictionary<(WeaponLook, Livery), (Model YawPart, Model PitchPart)> _Weapons = [];
    static readonly ConcurrentDictionary<UnitShape, Model> _Units = [];
    static readonly ConcurrentDictionary<UnitShape, Model> _RotorDiscs = [];
    static readonly ConcurrentDictionary<ProjectileForm, Model> _Projectiles = [];
    static readonly Lazy<Model> _Sling = new(() => new Model(UnitBuilder.Sling()));
    static readonly Lazy<Model> _PortBuoy = new(() => new Model(Buoys.Build(starboard: false)));
    static readonly Lazy<Model> _StarboardBuoy = new(() => new Model(Buoys.Build(starboard: true)));

    public static Model Sling => _Sling.Value;

    public static Model Buoy(bool starboard) => (starboard ? _StarboardBuoy : _PortBuoy).Value;

    /// <summary>Ships are remembered by the instance of their shape.</summary>
    public static Model Of(ShipShape ship) =>
        _Ships.GetValue(ship, shape => new Lazy<Model>(() => new Model(Shipyard.Build(shape), ShipShadeCell))).Value;

    /// <summary>Whether asking for the ship costs nothing any more.</summary>
    public static bool Has(ShipShape ship) => _Ships.TryGetValue(ship, out var model) && model.IsValueCreated;

    public static (Model YawPart, Model PitchPart) Of(WeaponLook weapon, Livery livery) => _Weapons.GetOrAdd((weapon, livery), _ =>
    {
        var parts = Armoury.Build(weapon, livery);
        return (new Model(parts.YawPart), new Model(parts.PitchPart));
    });

    public static Model Of(UnitShape unit) =>
        _Units.GetOrAdd(unit, shape => new Model(UnitBuilder.Build(shape), MathF.Min(ShipShadeCell, shape.Length / UnitShadeCells)));

    public static Model RotorDiscsOf(UnitShape helicopter) =>
        _RotorDiscs.GetOrAdd(helicopter, shape => new Model(UnitBuilder.RotorDiscs(shape)));

    public static Model Of(ProjectileForm projectile) => _Projectiles.GetOrAdd(projectile, form => new Model(Ordnance.Build(form)));
}
