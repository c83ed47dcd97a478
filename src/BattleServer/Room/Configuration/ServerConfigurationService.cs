using System.Reflection;
using System.Text.Json;

namespace Quill.Room.Configuration;

/// <summary>The settings of a host for its rooms, as opposed to a client's settings for one battle.</summary>
public interface IServerConfigurationService
{
    void LoadAndRegisterConfigs(Container container);
}

/// <summary>Names the JSON file that holds the values of a class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ServerConfigurationAttribute(string fileName) : Attribute
{
    public string FileName => fileName;
}

/// <summary>Reads a hosted room's settings from files, by default in the folder "Configs" beside the program.</summary>
public sealed class ServerConfigurationService(string? folder = null) : IServerConfigurationService
{
    static readonly (Type Type, string FileName)[] _Configs =
    [
        .. from type in typeof(ServerConfigurationAttribute).Assembly.GetTypes()
           let mark = type.GetCustomAttribute<ServerConfigurationAttribute>()
           where mark is not null
           select (type, mark.FileName),
    ];

    public void LoadAndRegisterConfigs(Container container)
    {
        foreach (var (type, fileName) in _Configs)
            container.RegisterInstance(Read(type, Path.Join(folder ?? Path.Join(AppContext.BaseDirectory, "Configs"), fileName)), type);
    }

    static object Read(Type type, string path)
    {
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllText(path), type) ?? throw new JsonException("It holds no settings.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new PlainException($"{path}: {error.Message}", error);
        }
    }
}
