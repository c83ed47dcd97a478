using System.Globalization;

namespace TamberLib.Tables;

[MessagePackObject]
public sealed class ConfigModuleState;

/// <summary>
/// The values of the page "Configs". If a key has several rows, the first one that is valid at the time of the command counts. That way
/// game and backend find the same row, however long ago they loaded their shared logic.
/// </summary>
public sealed class ConfigModule(ISharedLogic logic) : SharedLogicModule<ConfigModuleState>(logic)
{
    [Dependency] readonly List<ConfigDef> _RemoteConfigDefs = null!;

    ILookup<string, ConfigDef> _Rows = null!;

    /// <summary>Loaded before the ordinary modules, which read values while they load.</summary>
    public override int MakeDefaultStatePriority => 59;

    public override void OnDependenciesResolved() => _Rows = _RemoteConfigDefs.ToLookup(row => row.Key);

    /// <summary>The default of the type when the key has no value.</summary>
    public T? GetValue<T>(string key)
    {
        var now = SharedLogic.Now;
        return _Rows[key].FirstOrDefault(row => row.IsActiveAt(now))?.Decode() is { } value
            ? (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture)
            : default;
    }
}
