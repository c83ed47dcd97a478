using System.Text.Json.Serialization;
using TamberLib.Fleet.Equipment;
using Zeph.Items.Stats;
using Zeph.Models.Shapes;

namespace Zeph.Items.Records;

/// <summary>An aircraft, landing vehicle or escort at one merge tier.</summary>
[ContentKind("Unit")]
public sealed class UnitItem : PawnItem
{
    /// <summary>The unit's built-in weapons and abilities.</summary>
    public IReadOnlyList<UnitSlot> Slots { get; init; } = [];

    /// <summary>The buffs that an escort gives its owner.</summary>
    public IReadOnlyList<SatelliteBuffsConfig> Buffs { get; init; } = [];

    /// <summary>The data that all tiers share. Only the first tier contains it.</summary>
    public UnitBody? Body { get; init; }

    public override void OnLoaded()
    {
        base.OnLoaded();
        foreach (var buff in Buffs)
        {
            buff.SatelliteTypeId = Id;
            buff.BuffId = $"buff_{Id}_{buff.StatType.ToString().ToLowerInvariant()}";
        }
    }
}

/// <summary>A built-in weapon or ability of a unit.</summary>
public sealed record UnitSlot(EquipmentSlotType SlotType, string Item, int SocketCount = 1, bool Hidden = false);

/// <summary>How large a unit is and how it moves.</summary>
public abstract record UnitBody
{
    public required float Length { get; init; }

    /// <summary>The wingspan or beam.</summary>
    public required float Width { get; init; }

    /// <summary>The shape of the model: the size, with the looks that the game was shipped with.</summary>
    [JsonIgnore] public UnitShape Model { get; internal set; } = null!;

    public Survival Survival { get; init; } = new();

    public UnitShape ShapeWith(UnitLook look) => new(look.Form, Length, Width, look.Livery);
}

/// <summary>An airplane flies at its force / 15 metres a second. Gains are [P, D], rates of turn radians a second about x, y, z.</summary>
[ContentKind("Airplane")]
public sealed record AirplaneBody : UnitBody
{
    public required float Mass { get; init; }
    public required float MinForce { get; init; }
    public required float MaxForce { get; init; }

    /// <summary>The share of the remaining difference to the target force that is covered in each fixed step.</summary>
    public required float ChangeForceSpeed { get; init; }

    public required float CorridorBottom { get; init; }
    public required float CorridorTop { get; init; }
    public required Vector3 MaxAngularSpeed { get; init; }
    public required Vector2 AttitudeGains { get; init; }
    public required Vector2 FormationGains { get; init; }

    /// <summary>The height to which the aircraft rises vertically from the deck; null if it needs a runway.</summary>
    public float? VerticalStartAltitude { get; init; }
}

/// <summary>A helicopter moves sideways at its move power / 15 metres per second, and faster ahead. Gains are as for airplanes.</summary>
[ContentKind("Helicopter")]
public sealed record HelicopterBody : UnitBody
{
    public required float Mass { get; init; }
    public required float MovePower { get; init; }
    public required Vector3 MaxAngularSpeed { get; init; }
    public required Vector2 LiftGains { get; init; }
    public required Vector2 HeadingGains { get; init; }
    public required Vector2 TiltGains { get; init; }
    public required Vector2 FormationGains { get; init; }
}

/// <summary>A vehicle that drives up a beach at its speed and is ready to fight some seconds later.</summary>
[ContentKind("LandingVehicle")]
public sealed record LandingVehicleBody : UnitBody
{
    public required float Speed { get; init; }
    public required float DeploymentTime { get; init; }
}

/// <summary>A boat that floats and sails as ships do.</summary>
[ContentKind("Escort")]
public sealed record EscortBody : UnitBody
{
    public required ShipHandling Handling { get; init; }
}
