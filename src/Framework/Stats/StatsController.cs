using System.Diagnostics.CodeAnalysis;
using Quill.Settings;

namespace Quill.Stats;

/// <summary>The stats of one ship, weapon or ability by id. A buff added to it also affects the same stat of its descendants.</summary>
/// <remarks>
/// Reading uses only its own stats and does not convert: reading a float stat as an integer throws, even in the Try methods.
/// </remarks>
public class StatsController
{
    readonly Dictionary<string, StatBase> _StatsMap;
    readonly List<StatsController> _ChildStats = [];

    public StatsController(Dictionary<string, StatBase> stats)
    {
        _StatsMap = stats;
        foreach (var stat in stats.Values)
            stat.Context = this;
    }

    /// <summary>The stats of this controller alone, in the order of their record's fields.</summary>
    public IReadOnlyCollection<StatBase> Stats => _StatsMap.Values;

    public bool StatExists(string statId) => _StatsMap.ContainsKey(statId);

    public T GetStatValue<T>(string statId) => GetStat<T>(statId).BuffedValue;

    public T GetStatRawValue<T>(string statId) => GetStat<T>(statId).RawValue;

    [UnusedByGame]
    public IReadonlyReactiveProperty<T> GetStatReactiveValue<T>(string statId) => GetStat<T>(statId).ReactiveBuffedValue;

    /// <summary>The value as it would be with only the buffs that the predicate accepts.</summary>
    [UnusedByGame]
    public T GetFilteredStatValue<T>(string statId, Func<BuffValue, bool>? predicate) => GetStat<T>(statId).GetBuffedValue(predicate);

    public bool TryGetStatValue<T>(string statId, [MaybeNullWhen(false)] out T value)
    {
        var stat = FindStat<T>(statId);
        value = stat is null ? default : stat.BuffedValue;
        return stat is not null;
    }

    [UnusedByGame]
    public bool TryGetStatRawValue<T>(string statId, [MaybeNullWhen(false)] out T value)
    {
        var stat = FindStat<T>(statId);
        value = stat is null ? default : stat.RawValue;
        return stat is not null;
    }

    /// <summary>The class of the first stat of that id here or among the descendants.</summary>
    public Type? GetStatType(string statId) => StatsInTree(statId).FirstOrDefault()?.GetType();

    /// <summary>The values of the direct children that have the stat, then its own.</summary>
    public List<T> GetStatValuesInChildren<T>(string statId) =>
        GetCustomStatValuesInChildren(member => member.StatExists(statId), member => member.GetStatValue<T>(statId));

    public List<T> GetCustomStatValuesInChildren<T>(Func<StatsController, bool> predicate, Func<StatsController, T> selector) =>
        [.. _ChildStats.Append(this).Where(predicate).Select(selector)];

    public void AddBuffToStat(string statId, BuffBase buff)
    {
        foreach (var stat in StatsInTree(statId))
            stat.AddBuff(buff);
    }

    [UnusedByGame]
    public void RemoveBuffFromStat(string statId, BuffBase buff)
    {
        foreach (var stat in StatsInTree(statId))
            stat.RemoveBuff(buff);
    }

    /// <summary>False for null, for an existing child, and for one that would make the controller its own descendant.</summary>
    [UnusedByGame]
    public bool AddChild(StatsController? child)
    {
        if (child is null || _ChildStats.Contains(child))
            return false;

        if (child.Tree().Contains(this))
        {
            Log.Error("A stats controller cannot become its own descendant.");
            return false;
        }

        _ChildStats.Add(child);
        return true;
    }

    [UnusedByGame]
    public void AddChildren(IEnumerable<StatsController?> children)
    {
        foreach (var child in children)
            AddChild(child);
    }

    [UnusedByGame]
    public bool RemoveChild(StatsController child) => _ChildStats.Remove(child);

    /// <summary>Copies the raw values of the stats that both have with the same class. Buffs and children do not change.</summary>
    [UnusedByGame]
    public void Update(StatsController updatedValue)
    {
        foreach (var (id, updated) in updatedValue._StatsMap)
        {
            if (_StatsMap.TryGetValue(id, out var own) && own.GetType() == updated.GetType())
                own.UpdateValue(updated);
        }
    }

    Stat<T> GetStat<T>(string statId) =>
        FindStat<T>(statId) ?? throw new KeyNotFoundException($"stat {statId} of type {typeof(Stat<T>).ReadableName()}");

    Stat<T>? FindStat<T>(string statId)
    {
        if (!_StatsMap.TryGetValue(statId, out var stat))
            return null;

        return stat as Stat<T> ?? throw new ArgumentException(
            $"stat {statId} type of value is {stat.GetType().ReadableName()}, requested type was {typeof(Stat<T>).ReadableName()}");
    }

    IEnumerable<StatsController> Tree() => _ChildStats.SelectMany(child => child.Tree()).Prepend(this);

    IEnumerable<StatBase> StatsInTree(string statId) =>
        Tree().Select(member => member._StatsMap.GetValueOrDefault(statId)).OfType<StatBase>();
}
