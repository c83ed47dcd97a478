/*
 * Turns records into JSON on one line or indented, including public fields such as those of
 * UserProfile, which System.Text.Json skips by default.
 */
using System.Text.Json;

namespace TamberLib.State.Formats;

/// <summary>States and commands as text for people to read.</summary>
static class StateJson
{
    static readonly JsonSerializerOptions _Compact = new() { IncludeFields = true };
    /// <summary>
    /// Copies _Compact, so it must be declared after it: static fields are initialized in textual
    /// order.
    /// </summary>
    static readonly JsonSerializerOptions _Indented = new(_Compact) { WriteIndented = true };

    public static string Compact(object record) => JsonSerializer.Serialize(record, _Compact);

    public static string Indented(object record) => JsonSerializer.Serialize(record, _Indented);
}
