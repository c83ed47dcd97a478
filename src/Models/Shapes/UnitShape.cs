namespace Zeph.Models.Shapes;

/// <summary>What the model of an aircraft, a landing unit or an escort is made from; Width is its wingspan or beam.</summary>
public sealed record UnitShape(UnitForm Form, float Length, float Width, Livery Livery = Livery.Meridian)
{
    public bool IsAircraft => Form <= UnitForm.Drone;
    public bool IsEscort => Form >= UnitForm.Tender;
}

/// <summary>What a unit looks like at its size: a file of <c>content/Models</c> that is named like the item of all its tiers.</summary>
[ContentKind("UnitModel")]
public sealed record UnitLook(UnitForm Form, Livery Livery = Livery.Meridian);

/// <summary>Aircraft come first, then landing units, and then escorts.</summary>
public enum UnitForm
{
    Helicopter, TransportHelicopter, Fighter, StealthFighter, Bomber, StealthBomber, Drone,
    LandingCraft, ShoreGun, RocketTruck, FlakTrack, RepairPost, SignalPost,
    Tender, ScoutBoat, FireBoat, Minelayer,
}

/// <summary>The body of something fired, dropped or laid.</summary>
public enum ProjectileForm { Shell, Missile, LightMissile, HeavyMissile, Torpedo, Bomb, Mine }
