/*
 * Plays a match search to the matchmaking screen without a server, by firing the signals the
 * search would bring. The scene swaps the global container for one that holds its own bus, builds
 * the screen, and runs the routine; on its end the former container returns.
 */
using System.Collections;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using VantorDI;
using Zeph.Items;
using Zeph.Matchmaking;
using Zeph.Signals;

namespace Zeph.Gallery.Startup;

[GalleryScene("search", "the search for a match: a place is taken every half second, and then the crews are named")]
sealed class SearchScene : GalleryScene
{
    const string Map = "map_2_coastal";

    static readonly string[] _Captains =
        ["Saltmarsh", "Kelpie", "Northlight", "Gannet", "Tideway", "Riptide", "Windlass", "Maelstrom", "Driftwood", "Marlinspike"];

    /// <summary>
    /// Read when the scene object is made, before OnCreated replaces the container.
    /// </summary>
    readonly Container _Before = ContainerHolder.Container;
    readonly SignalBus _Bus = new();

    protected override void OnCreated()
    {
        ContainerHolder.Container = new Container().RegisterInstance(_Bus);
        new SceneObject("Seascape", Object).Add(new Seascape { Mood = Mood.Load("dusk") });
        new SceneObject("Camera", Object).Add(new Camera()).Transform.SetPose(new Vector3(0, 6, 0), Rotations.Euler(2, 20, 0));
        new MatchmakingScreen(Object);
        Start(Search());
    }

    protected override void OnDestroyed() => ContainerHolder.Container = _Before;

    IEnumerator Search()
    {
        // Counts from 1, as the signal tells how many places are taken: ten captains make five
        // seconds.
        for (int taken = 1; taken <= _Captains.Length; taken++)
        {
            yield return Wait.Seconds(0.5);
            _Bus.FireSignal(new SearchingForPlayersStatusSignal());
            _Bus.FireSignal(new MatchSearchProgressSignal(taken, Map));
        }
        // Pairs stop at the shorter list, and only the first captain gets true. At least two full
        // or partial crews must come out, because both are read below.
        var crews = _Captains.Zip(ShipRoster.ByRank, (name, ship) => new RosterEntry(name, ship.Id, name == _Captains[0]))
            .Chunk(MatchmakerDataToolService.PlayerInTeam).ToList();
        _Bus.FireSignal(new MatchRosterSignal(Map, crews[0], crews[1]));
        _Bus.FireSignal(new LoadingTheBattleStatusSignal());
    }
}
