namespace Zeph.Lifecycle;

/// <summary>How long a respawn takes.</summary>
[ContentKind]
public sealed class RespawnSettings : DataAsset
{
    public required float RespawnTimeInSeconds { get; init; }
}
