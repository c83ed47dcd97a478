using Quill.Services;
using Zeph.Items.Records;

namespace Zeph.Presentation;

/// <summary>
/// Remembers which camouflage each ship wears. Who changes that of a ship in sight fires <c>RefreshCamouflageSignal</c> afterwards.
/// </summary>
public sealed class CamouflageService : IUnloadableService
{
    readonly Dictionary<uint, string?> _ShipCamouflages = [];

    /// <summary>None for an empty name, and for one that is no camouflage: another player's game may know more of them.</summary>
    public static CamouflageItem? GetCamouflage(string? name) => ItemCatalogue.Shipped.Find(name ?? "") as CamouflageItem;

    public void Unload() => _ShipCamouflages.Clear();

    public void SetShipCamouflage(uint gameId, string? name) => _ShipCamouflages[gameId] = name;

    public string? GetShipCamouflage(uint gameId) => _ShipCamouflages.GetValueOrDefault(gameId);
}
