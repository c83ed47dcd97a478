using System.Globalization;

namespace Quill.Protocol;

/// <summary>Identifies a stat modification. Ids from the room have the top bit set, a client's own ids do not.</summary>
public readonly record struct StatModificationId
{
    public const int LocalNetworkBit = 31;

    readonly uint _Id;

    public StatModificationId(uint id) => _Id = id;

    public bool IsNetwork => _Id >> LocalNetworkBit != 0;
    public bool IsLocal => !IsNetwork;

    public static StatModificationId GetDefaultNetworkId() => new(1u << LocalNetworkBit);
    public static StatModificationId GetDefaultLocalId() => new(0);

    public static implicit operator uint(StatModificationId id) => id._Id;
    public static explicit operator StatModificationId(uint id) => new(id);

    public override int GetHashCode() => (int)_Id;
    public override string ToString() => _Id.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Counts ids up within their half of the range.</summary>
public static class StatModificationIdExtensions
{
    public static StatModificationId GetNextNetworkId(this StatModificationId id) =>
        new StatModificationId(id + 1) is { IsNetwork: true } next ? next : StatModificationId.GetDefaultNetworkId();

    public static StatModificationId GetNextLocalId(this StatModificationId id) =>
        new StatModificationId(id + 1) is { IsLocal: true } next ? next : StatModificationId.GetDefaultLocalId();
}
