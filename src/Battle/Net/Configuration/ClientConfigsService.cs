/*
 * Turns the records of a battle into room properties, each serialized under the key that the map
 * holds for its type. Subclasses supply the records through Configs.
 */
using Quill.Protocol.Configs;
using Quill.Serialization;

namespace Quill.Net;

/// <summary>The records that describe a battle, and their form as the properties of its room.</summary>
public abstract class ClientConfigsService
{
    readonly Dictionary<Type, string> _ConfigsKeysMap = ConfigsTypesMapBuilder.BuildConfigsTypesKeysMap();

    public abstract IReadOnlyList<object> Configs { get; }

    public Dictionary<string, object?> GetRoomProperties()
    {
        Dictionary<string, object?> properties = [];
        foreach (object config in Configs)
        {
            var type = config.GetType();
            // The lookup goes by the exact runtime type. A type without a key is logged and left
            // out, and the remaining records are still written.
            if (_ConfigsKeysMap.TryGetValue(type, out string? key))
                properties[key] = SerializationExtensions.SerializeNonGeneric(type, config);
            else
                Log.Error($"key not found for type {type.Name}, add attribute {nameof(ConfigKeyAttribute)} to your config class");
        }
        return properties;
    }
}
