using System.Text.Json.Serialization;
using Quill.Net;

namespace Quill.Hosting;

/// <summary>The systems that the game runs on.</summary>
public enum RuntimePlatform { Linux, Windows, MacOS }

/// <summary>One complete set of connection settings.</summary>
public interface IPlatformConfigurationData
{
    string Name { get; }
    RuntimePlatform TargetPlatform { get; }
    object Configuration { get; }
}

/// <inheritdoc cref="IPlatformConfigurationData"/>
public sealed record PlatformConfigurationData<T>(string Name, RuntimePlatform TargetPlatform, T Configuration) : IPlatformConfigurationData
    where T : class
{
    object IPlatformConfigurationData.Configuration => Configuration;
}

/// <summary>A set of connection settings for each platform, and a switch that forces one of them by name.</summary>
public abstract class PlatformConfigurationContainer : DataAsset
{
    public bool ForceConfigurationOverride { get; init; }
    public string OverrideConfigurationName { get; init; } = "";

    /// <summary>The server that this game joins when its command line names none; empty to play offline.</summary>
    public string Server { get; init; } = "";

    /// <summary>Null without a server.</summary>
    [JsonIgnore] public ServerAddress? Address { get; private set; }

    protected abstract IEnumerable<IPlatformConfigurationData> Sets { get; }

    public override void OnLoaded() => Address = Server.Length > 0 ? ServerAddress.Parse(Server) : null;

    /// <summary>The first set of the forced name or, with none forced, the first for the platform.</summary>
    public object Choose(RuntimePlatform platform)
    {
        var chosen = Sets.FirstOrDefault(
            set => ForceConfigurationOverride ? set.Name == OverrideConfigurationName : set.TargetPlatform == platform);
        string wanted = ForceConfigurationOverride ? $"named '{OverrideConfigurationName}'" : $"for {platform}";
        return chosen?.Configuration ?? throw new PlainException($"{AssetName} has no set of settings {wanted}.");
    }
}

/// <summary>A container whose sets are of the class <typeparamref name="T"/>: one public field for each settings object.</summary>
public abstract class PlatformConfigurationContainer<T> : PlatformConfigurationContainer where T : class
{
    public PlatformConfigurationData<T>[] PlatformConfigurations { get; init; } = [];

    protected override IEnumerable<IPlatformConfigurationData> Sets => PlatformConfigurations;
}
