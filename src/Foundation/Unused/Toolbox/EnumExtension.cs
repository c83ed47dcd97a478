namespace Zeph.Toolbox;

/// <summary>Tests for flags enumerations.</summary>
[UnusedByGame]
public static class EnumExtension
{
    public static bool HasAnyFlag(int value, int flags) => (value & flags) != 0;

    /// <summary>Whether all the flags are set; the two may be of different enumerations.</summary>
    public static bool HasFlag(Enum? value, Enum flags) => value is not null && (Convert.ToInt32(flags) & ~Convert.ToInt32(value)) == 0;
}
