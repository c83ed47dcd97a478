using System.Reflection;
using Quill.Caching;
using Quill.Services;

namespace Quill.Stats;

/// <summary>Makes a public field of a configuration record the value of a buff of that class.</summary>
[AttributeUsage(AttributeTargets.Field)]
[UnusedByGame]
public sealed class BuffAttribute : Attribute
{
    public required Type BuffType { get; set; }
}

/// <summary>Creates the buff that a configuration record describes.</summary>
[UnusedByGame]
public class BuffsService : ILoadableService
{
    readonly FuncCacheProvider<Type, (FieldInfo Field, BuffAttribute Mark)[]> _FieldsCache =
        new(type => type.MarkedFields<BuffAttribute>());

    public void Load() { }

    /// <summary>A new buff from the record's first marked field, or null when it has none.</summary>
    public BuffValue? GetBuffFromConfig(object config) => _FieldsCache[config.GetType()] is [var (field, mark), ..]
        ? (BuffValue?)Activator.CreateInstance(mark.BuffType, [field.GetValue(config)])
        : null;
}
