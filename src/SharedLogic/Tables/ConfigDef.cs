using System.Globalization;
using TamberLib.Tables.Defs;

namespace TamberLib.Tables;

public enum ConfigValueType { None, Bool, Int, String, Float }

/// <summary>A value that rules read by its key, valid always or for a period.</summary>
public sealed class ConfigDef
{
    /// <summary>A point before the fraction and no-break spaces between thousands, whatever the machine's language.</summary>
    static readonly NumberFormatInfo _Numbers = new() { NumberDecimalSeparator = ".", NumberGroupSeparator = "\u00A0" };

    public string Key = "";
    public ConfigValueType ValueType;
    public string Value = "";
    public string UserGroupId = "";

    /// <summary>A time like "2030-01-31 18:00", in UTC; empty for no bound.</summary>
    public string UTCTimeStart = "", UTCTimeStop = "";

    public bool CanStopDuringSession;

    public bool IsActiveAt(DateTime now) => (ParseTime(UTCTimeStart) ?? now) <= now && now <= (ParseTime(UTCTimeStop) ?? now);

    /// <summary>Unreadable values count as false or 0.</summary>
    public object? Decode() => TryDecode() ?? ValueType switch
    {
        ConfigValueType.Bool => false,
        ConfigValueType.Int => 0,
        ConfigValueType.Float => 0m,
        _ => null,
    };

    internal static DateTime? ParseTime(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time) ? time : null;

    internal object? TryDecode()
    {
        const NumberStyles unsigned = NumberStyles.AllowDecimalPoint | NumberStyles.AllowThousands;
        return ValueType switch
        {
            ConfigValueType.Bool when bool.TryParse(Value, out bool flag) => flag,
            ConfigValueType.Int when int.TryParse(Value, NumberStyles.Integer, _Numbers, out int whole) => whole,
            ConfigValueType.Float when decimal.TryParse(Value.Replace(',', '.'), unsigned, _Numbers, out decimal number) => number,
            ConfigValueType.String => Value,
            _ => null,
        };
    }
}

/// <summary>The module silently reads a mistake as 0 or as no limit, so it is caught here.</summary>
sealed class ConfigRules : DefinitionRules
{
    protected override void Check()
    {
        foreach (var row in Defs.ConfigDefs)
        {
            Need(row.TryDecode() is not null, row, $"'{row.Value}' is not a valid {row.ValueType} for {row.Key}");
            foreach (string time in new[] { row.UTCTimeStart, row.UTCTimeStop })
                Need(time == "" || ConfigDef.ParseTime(time) is not null, row, $"'{time}' is not a date");
        }
    }
}
