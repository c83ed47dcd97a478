namespace TamberLib.Progress.Players;

/// <summary>
/// The part of a player's data that everybody may see. The game itself fills in only what <see cref="DtoStateUtils"/> does.
/// </summary>
[MessagePackObject]
public sealed class ProfileDTO
{
    [Key(0)] public Guid PlayerId;
    [Key(1)] public DateTime UpdateTime { get; init; }
    [Key(2)] public List<Achievement>? Achievements { get; init; } = [];
    [Key(3)] public PlayerTitle? Title;
    [Key(4)] public Dictionary<string, string>? StrStats { get; init; } = [];
    [Key(5)] public Dictionary<string, long>? IntStats { get; init; } = [];
    [Key(6)] public bool IsBot;
    [Key(7)] public string? Nick;
    [Key(8)] public string? Avatar;
    [Key(9)] public string? Country;
    [Key(10)] public int Level;
    [Key(11)] public DateTime Expiry { get; init; } = DateTime.SpecifyKind(DateTime.MaxValue, DateTimeKind.Utc);
    [Key(12)] public Guid CreatedBy;
    [Key(13)] public int Version;
    [Key(14)] public Dictionary<string, byte[]>? BinStats { get; init; } = [];
}

[MessagePackObject]
public sealed record Achievement([property: Key(0)] DateTime Time, [property: Key(1)] string? DefId, [property: Key(2)] int SlotId);

[MessagePackObject]
public sealed record PlayerTitle([property: Key(0)] DateTime Time, [property: Key(1)] string? DefId);

/// <summary>The numbers of the calls for profiles.</summary>
public static class ProfileCalls
{
    public const int Get = 1, Put = 2;
}
