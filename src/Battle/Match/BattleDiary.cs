using System.Text.Json;
using Quill.Protocol;
using TamberLib.Fleet.Equipment;

namespace Zeph.Match;

/// <summary>What the room does not know about a battle. The device keeps it in case the game is closed in the middle.</summary>
public sealed record BattleDiary
{
    const string FileName = "battle.json";

    static readonly JsonSerializerOptions _Json = new() { RespectNullableAnnotations = true };

    public string RoomName { get; init; } = "";

    /// <summary>When the diary was written, in the room's milliseconds.</summary>
    public int Timestamp { get; init; }

    /// <summary>Whether the countdown was over by then.</summary>
    public bool HasBegun { get; init; }

    /// <summary>The deeds of every player, by short id.</summary>
    public Dictionary<byte, PlayerDeeds> Deeds { get; init; } = [];

    /// <summary>The pawns whose loss is already among their killers' deeds.</summary>
    public HashSet<uint> Fallen { get; init; } = [];

    /// <summary>What the player has dealt by their own hand.</summary>
    public Dictionary<EquipmentSlotType, float> DamageByWeaponSlot { get; init; } = [];
    public Dictionary<PawnSubtype, float> DamageByPawnSubtype { get; init; } = [];

    /// <summary>The order on the ship's engine telegraph.</summary>
    public float SelectedGear { get; init; }

    /// <summary>Whether the player's submarine was ordered down, and what air she had left.</summary>
    public bool Dive { get; init; }
    public float Air { get; init; }

    /// <summary>The cooldowns of the abilities and weapons of the player's ship and aircraft, by their ids.</summary>
    public Dictionary<uint, Cooldown> Cooldowns { get; init; } = [];

    public static string FilePath => App.Current.Data.PathOf(FileName);

    /// <summary>A damaged file may hold any numbers, and challenges count these.</summary>
    bool IsSound => Deeds.Values.All(deeds => deeds is { IsSound: true })
        && DamageByWeaponSlot.Values.Concat(DamageByPawnSubtype.Values).All(damage => damage >= 0 && float.IsFinite(damage));

    /// <summary>Null when the device has no readable diary of this room.</summary>
    public static BattleDiary? Read(string roomName)
    {
        try
        {
            var diary = JsonSerializer.Deserialize<BattleDiary>(File.ReadAllText(FilePath), _Json);
            return diary?.RoomName == roomName && diary.IsSound ? diary : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    /// <param name="SecondsToReady">Until it can be used again.</param>
    public readonly record struct Cooldown(float SecondsToReady, int Charges);
}
