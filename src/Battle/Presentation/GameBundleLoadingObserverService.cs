using Quill.Net;
using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Bundles;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Presentation;

/// <summary>
/// Has the models of the match's ships fetched and made while the map is loaded. Once every ship has hers, it lets go of those that the
/// port alone has used.
/// </summary>
public sealed class GameBundleLoadingObserverService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly AssetBundleResourcesService _AssetBundleResourcesService = null!;

    int _Counter, _WaitCount;

    public void Load()
    {
        _SignalBus.Subscribe<HighResViewRequestSignal>(OnRequest, this);
        _SignalBus.Subscribe<HighResViewInitializedSignal>(OnInitialized, this);
        var ships = _MatchmakerMatchInfo.Players.SelectMany(player => player.Ships).Select(ship => ship.ShipItemId).Distinct();
        foreach (var ship in ships.Select(ItemCatalogue.Shipped.Find).OfType<ShipItem>())
        {
            _AssetBundleResourcesService.GetAssetBundle(
                BundleBuilder.ModelOf(ship.Id), CachingPriority.Medium, () => ItemModels.PrepareInBackground(ship));
        }
    }

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    void OnRequest(HighResViewRequestSignal request)
    {
        _Counter++;
        _WaitCount++;
    }

    void OnInitialized(HighResViewInitializedSignal view)
    {
        _WaitCount--;
        if (_Counter < _MatchmakerMatchInfo.Players.Count || _WaitCount > 0)
            return;
        ModelLibrary.ForgetUnused();
        Unload();
    }
}
