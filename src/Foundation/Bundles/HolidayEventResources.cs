namespace Zeph.Bundles;

/// <summary>The pictures of a holiday event, in <c>content/HolidayEvents</c> under the name of its type.</summary>
[ContentKind]
public sealed class HolidayEventResources : DataAsset
{
    /// <summary>The path of the loading screen's picture, if the event has one.</summary>
    public string? LoadingScreen { get; init; }

    /// <summary>The bundles that the port needs for it, if any.</summary>
    public string? MenuResource { get; init; }

    /// <inheritdoc cref="MenuResource"/>
    public string? Weather { get; init; }
}
