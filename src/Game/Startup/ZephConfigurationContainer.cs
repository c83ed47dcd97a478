namespace Zeph.Startup;

/// <summary>The connection settings for each of the game's servers.</summary>
public sealed class ConfigurationsSet
{
    public BackendConnectionSettings BackendConnectionSettings = new();
    public MatchmakerConnectionSettings MatchmakerConnectionSettings = new();
    public PhotonConnectionSettings PhotonConnectionSettings = new();
    public ChatConnectionSettings ChatConnectionSettings = new();
    public AssetBundleServiceSettings AssetBundleServiceSettings = new();
    public StaticRoutingSettings StaticRoutingSettings = new();
    public UKassaSettings UKassaSettings = new();
    public PriceOptimizerSettings PriceOptimizerSettings = new();
}

/// <summary>The game's connection settings for every platform.</summary>
[ContentKind]
public sealed class ZephConfigurationContainer : PlatformConfigurationContainer<ConfigurationsSet>;
