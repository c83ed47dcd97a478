using System.Globalization;
using MessagePack;
using TamberLib.State.Modules;
using VantorDI;

namespace TamberLib.Tables;

[MessagePackObject]
public sealed class ConfigModuleState;

/// <summary>
/// The values of the page "Configs" that held when the shared logic was loaded. Of several rows of a key the first counts.
/// </summary>
public sealed class ConfigModule(ISharedLogic logic) : SharedLogicModule<ConfigModuleState>(logic), ILoadableModule
{
    [Dependency] readonly List<ConfigDef> _RemoteConfigDefs = null!;

    readonly Dictionary<string, object?> _CurrentValues = [];

    /// <summary>Ahead of the ordinary modules, which read values while they load.</summary>
    public override int MakeDefaultStatePriority => 59;

    public void Load()
    {
        // No command is running, so there is no command time to go by.
        var now = Clock.ThreadUtcNow;
        _CurrentValues.Clear();
        foreach (var row in _RemoteConfigDefs.Where(row => row.IsActiveAt(now)))
            _CurrentValues.TryAdd(row.Key, row.Decode());
    }

    /// <summary>The default of the type when the key has no value.</summary>
    public T? GetValue<T>(string key) => _CurrentValues.GetValueOrDefault(key) is { } value
        ? (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture)
        : default;
}
