using System.Text.Json.Serialization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using Zeph.Models.Shapes;

namespace Zeph.Items.Records;

/// <summary>A ship that a player commands.</summary>
[ContentKind("Ship")]
public sealed class ShipItem : PawnItem
{
    /// <summary>The number of abilities that the player can use. Those that trigger themselves need no button.</summary>
    public const int MaxButtons = 4;

    public required ShipHull Hull { get; init; }
    public required ShipHandling Handling { get; init; }
    public required Survival Survival { get; init; }

    /// <summary>Null for all ships but submarines.</summary>
    public Diving? Diving { get; init; }

    /// <summary>Only for wing ships: the speeds, in knots as shown, between which the hull rises from the water.</summary>
    public Vector2? GlideSpeedRange { get; init; }

    /// <summary>The sectors for torpedo spreads: from and to, in degrees from the bow, -180 to 180, starboard positive.</summary>
    public IReadOnlyList<Vector2> Sectors { get; init; } = [];

    public int Runways { get; init; }

    /// <summary>
    /// Slots that may be empty come after all others with sockets on the ship, because sockets are numbered by what is fitted.
    /// </summary>
    public required IReadOnlyList<ShipSlot> Slots { get; init; }

    /// <summary>The shape of the model: the hull, with the looks that the game was shipped with.</summary>
    [JsonIgnore] public ShipShape Model { get; internal set; } = null!;

    /// <summary>Every socket with its slot, in the order of the socket ids.</summary>
    public IEnumerable<(ShipSlot Slot, ShipSocket Socket)> AllSockets() =>
        Slots.SelectMany(slot => slot.Sockets, (slot, socket) => (slot, socket));

    public override void OnLoaded()
    {
        base.OnLoaded();
        Stats.Speed = ShownUnits.Knots(Handling.MaxVelocity);
    }

    /// <summary>The hull with other looks. Its mounts are the sockets of the slots.</summary>
    public ShipShape ShapeWith(ShipLook look) =>
        look.ToShape(Hull, [.. AllSockets().Select(place => place.Socket.ToMount(place.Slot.SlotType))]);
}

/// <summary>One piece of a ship's equipment, mounted once on each of its sockets.</summary>
public sealed record ShipSlot : SlotRules
{
    public LandingType LandingType { get; init; }

    /// <summary>Abilities and escorts are not mounted anywhere and keep the one socket amidships.</summary>
    public IReadOnlyList<ShipSocket> Sockets { get; init; } = [new()];
}

/// <summary>
/// The position of one weapon. Z is a share of the ship's length, X of its beam, Y is in metres above the water; angles are in degrees.
/// </summary>
public sealed record ShipSocket
{
    public float Z { get; init; }
    public float X { get; init; }
    public float Y { get; init; }
    public float Yaw { get; init; }

    /// <summary>The whole arc in which the weapon turns; 0 to use the weapon's own.</summary>
    public float RotationRange { get; init; }

    /// <summary>How many airplanes of a squadron can wait here, one behind the other; the others are below deck.</summary>
    public int Parked { get; init; } = 1;

    /// <summary>The index of the sector into which torpedo tubes in this socket fire.</summary>
    public int? Sector { get; init; }

    /// <summary>Each slot type that needs space on deck has a mount kind of the same name.</summary>
    internal ShipMount ToMount(EquipmentSlotType slot) =>
        new(Enum.TryParse(slot.ToString(), out MountKind kind) ? kind : default, Z, X, Y, Yaw);
}
