using Quill.Services;
using Quill.Signals;
using Zeph.Contexts;
using Zeph.Models.Land;

namespace Zeph.Matchmaking;

/// <summary>Builds the land of the match on other cores as soon as the matchmaker names its map, while the search still runs.</summary>
public sealed class LoadBattleSceneResourceService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    MapLayout? _Map;

    public void Load() => _SignalBus.Subscribe<MatchSearchProgressSignal>(progress => Prepare(progress.Map), this);

    public void Unload()
    {
        if (_Map is not null)
            LandLibrary.Forget(_Map);
    }

    void Prepare(string? mapId)
    {
        var app = App.Current;
        if (_Map is not null || app.Window is null || mapId is null || !GameStartService.GameMaps.Contains(mapId))
            return;

        // A damaged map must not end the search here, where no error would name it. The scene that needs the map reports it.
        _Map = Resources.Load<MapLayout>($"{MapLayout.Folder}/{mapId}");
        if (_Map is null)
            return;
        foreach (var job in LandLibrary.Keep(_Map, app.Graphics.Quality.EffectDensity))
            app.Workers.Run(job);
    }
}
