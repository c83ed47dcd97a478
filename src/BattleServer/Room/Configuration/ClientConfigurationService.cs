using Quill.Serialization;

namespace Quill.Room.Configuration;

/// <summary>Reads the battle configuration that the client that created the room has put into its properties.</summary>
public sealed class ClientConfigurationService
{
    /// <summary>
    /// Twice what ten of the largest ships need with every upgrade. All rooms of a host wait while a room is being created.
    /// </summary>
    const int MaxPropertyBytes = 64 << 10;

    readonly Dictionary<string, Type> _ConfigsTypesMap = ConfigsTypesMapBuilder.BuildConfigsKeysTypesMap();

    /// <summary>Registers each record under its class. Properties with other keys are ignored.</summary>
    public void LoadAndRegisterConfigs(Container container, IReadOnlyDictionary<string, object?> roomProperties)
    {
        foreach (var (key, value) in roomProperties)
        {
            if (value is null || !_ConfigsTypesMap.TryGetValue(key, out var type))
                continue;

            if (value is not byte[] { Length: <= MaxPropertyBytes } bytes
                || SerializationExtensions.DeserializeNonGeneric(type, bytes, MaxPropertyBytes) is not { } config)
                throw new InvalidDataException($"The room property \"{key}\" does not hold a {type.Name}.");
            container.RegisterInstance(config, type);
        }
    }
}
