using System.Text.Json.Serialization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using Zeph.Models.Shapes;

namespace Zeph.Items.Records;

/// <summary>A ship that a player commands.</summary>
[ContentKind("Ship")]
public sealed class ShipItem : PawnItem
{
    /// <summary>As many of its abilities the player can use. Those that trigger themselves need no button.</summary>
    public const int MostButtons = 4;

    public required ShipHull Hull { get; init; }
    public required ShipHandling Handling { get; init; }
    public required Survival Survival { get; init; }

    /// <summary>Only submarines have it.</summary>
    public Diving? Diving { get; init; }

    /// <summary>Only wing ships have it: the speeds, in knots as shown, between which the hull rises from the water.</summary>
    public Vector2? GlideSpeedRange { get; init; }

    /// <summary>Where torpedo fans can go: from and to, in degrees from the bow, -180 to 180, starboard positive.</summary>
    public IReadOnlyList<Vector2> Sectors { get; init; } = [];

    public int Runways { get; init; }

    /// <summary>Slots that may be empty stand behind all placed ones, because sockets are counted over what is fitted.</summary>
    public required IReadOnlyList<ShipSlot> Slots { get; init; }

    /// <summary>What the model is made from: the hull, with the looks that the game was shipped with.</summary>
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
    public ShipShape Wearing(ShipLook look) => look.On(Hull, [.. AllSockets().Select(place => place.Socket.ToMount(place.Slot.SlotType))]);
}

/// <summary>One piece of a ship's equipment, which stands once on each of its sockets.</summary>
public sealed record ShipSlot : SlotRules
{
    public LandingType LandingType { get; init; }

    /// <summary>Abilities and escorts stand nowhere and keep the one socket amidships.</summary>
    public IReadOnlyList<ShipSocket> Sockets { get; init; } = [new()];
}

/// <summary>The place of one weapon: Z is a share of the ship's length, X of its beam, Y metres above the water, angles degrees.</summary>
public sealed record ShipSocket
{
    public float Z { get; init; }
    public float X { get; init; }
    public float Y { get; init; }
    public float Yaw { get; init; }

    /// <summary>The whole arc in which the weapon turns; 0 leaves it its own.</summary>
    public float RotationRange { get; init; }

    /// <summary>How many airplanes of a squadron have room to wait here, one before the other; the rest are below.</summary>
    public int Parked { get; init; } = 1;

    /// <summary>The index of the sector into which torpedo tubes fire from here.</summary>
    public int? Sector { get; init; }

    // The slot types that need room on deck have a kind of mount of the same name.
    internal ShipMount ToMount(EquipmentSlotType slot) =>
        new(Enum.TryParse(slot.ToString(), out MountKind kind) ? kind : default, Z, X, Y, Yaw);
}
