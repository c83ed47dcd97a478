using System.Reflection;
using Quill.Caching;
using Quill.Configs;
using VantorDI;

namespace Quill.Stats;

/// <summary>Makes a public field of a configuration record a stat of that id and class.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StatAttribute(string id, Type statType) : Attribute
{
    public string Id => id;
    public Type StatType => statType;
}

/// <summary>Identifies a configuration record: the type selects the path generator, which creates the path from the rest.</summary>
public readonly record struct ConfigDescriptor<TStatsHolderType, TConfigDescriptorAdditional>(
    TStatsHolderType Type, TConfigDescriptorAdditional Additional);

/// <summary>Knows where the record of a descriptor is stored.</summary>
public abstract class PathGeneratorBase<TConfigDescriptor>
{
    public abstract string GeneratePath(TConfigDescriptor descriptor);
}

/// <summary>Builds stats controllers from configuration records. Each record is read once; each build creates new stats.</summary>
public class StatsService<TStatsHolderType, TConfigDescriptorData> where TStatsHolderType : notnull
{
    [Dependency] protected readonly IConfigStorageStrategy _ConfigStorageStrategy = null!;

    readonly FuncCacheProvider<Type, (FieldInfo Field, StatAttribute Mark)[]> _MarkedFields =
        new(type => type.MarkedFields<StatAttribute>());
    readonly Dictionary<TStatsHolderType, PathGeneratorBase<ConfigDescriptor<TStatsHolderType, TConfigDescriptorData>>> _Generators = [];
    readonly Dictionary<ConfigDescriptor<TStatsHolderType, TConfigDescriptorData>, (StatAttribute Mark, object? Value)[]> _Values = [];

    public bool GetItemTypeSupported(TStatsHolderType type) => _Generators.ContainsKey(type);

    public void RegisterPathGenerator<TGenerator>(TGenerator generator, TStatsHolderType statsHolderType)
        where TGenerator : PathGeneratorBase<ConfigDescriptor<TStatsHolderType, TConfigDescriptorData>> =>
        _Generators.Add(statsHolderType, generator);

    /// <summary>One controller with the stats of all the records; numbers of the same id are added up.</summary>
    public StatsController CreateStatsController(params ReadOnlySpan<ConfigDescriptor<TStatsHolderType, TConfigDescriptorData>> descriptors)
    {
        Dictionary<string, StatBase> stats = [];
        foreach (var descriptor in descriptors)
        {
            foreach (var (mark, value) in GetDescriptorStats(descriptor))
            {
                stats[mark.Id] = stats.TryGetValue(mark.Id, out var earlier)
                    ? CombineStat(earlier, value)
                    : (StatBase)Activator.CreateInstance(mark.StatType, mark.Id, value)!;
            }
        }

        return new StatsController(stats);
    }

    (StatAttribute Mark, object? Value)[] GetDescriptorStats(ConfigDescriptor<TStatsHolderType, TConfigDescriptorData> descriptor)
    {
        if (_Values.TryGetValue(descriptor, out var known))
            return known;

        var path = _Generators.GetValueOrDefault(descriptor.Type)?.GeneratePath(descriptor)
            ?? throw new KeyNotFoundException($"No stats for {descriptor.Type} {descriptor.Additional}: the type has no path generator.");
        var config = _ConfigStorageStrategy.Load(path)
            ?? throw new KeyNotFoundException($"No stats for {descriptor.Type} {descriptor.Additional}: there is no record at {path}.");
        return _Values[descriptor] = [.. _MarkedFields[config.GetType()].Select(marked => (marked.Mark, marked.Field.GetValue(config)))];
    }

    static StatBase CombineStat(StatBase stat, object? value) => (stat, value) switch
    {
        (Stat<float> earlier, float more) => new DefaultStat<float>(stat.Id, earlier.RawValue + more),
        (Stat<int> earlier, int more) => new DefaultStat<int>(stat.Id, earlier.RawValue + more),
        (Stat<float> or Stat<int>, _) => throw new InvalidCastException($"Stat {stat.Id} occurs twice, with values of different types."),
        _ => throw new NotImplementedException($"Stat {stat.Id} occurs twice, and only numbers can be added up."),
    };
}
