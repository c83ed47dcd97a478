using System.Reflection;

namespace Quill.Protocol.Configs;

/// <summary>Names the room property that holds a part of the battle configuration.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ConfigKeyAttribute(string key) : Attribute
{
    public string Key => key;
}

/// <summary>Maps the room properties to their classes.</summary>
public static class ConfigsTypesMapBuilder
{
    static readonly (string Key, Type Type)[] _KeyTypeBinding =
    [
        .. from type in typeof(ConfigKeyAttribute).Assembly.GetTypes()
           let mark = type.GetCustomAttribute<ConfigKeyAttribute>()
           where mark is not null
           select (mark.Key, type),
    ];

    public static Dictionary<string, Type> BuildConfigsKeysTypesMap() => _KeyTypeBinding.ToDictionary();

    public static Dictionary<Type, string> BuildConfigsTypesKeysMap() => _KeyTypeBinding.ToDictionary(pair => pair.Type, pair => pair.Key);
}
