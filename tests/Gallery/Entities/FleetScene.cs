/*
 * Keeps 200 berths filled with ship entities in the world of one DemoFleet. The berth array links
 * a berth number to its entity; one timer refills berths whose entity is gone, a faster one fires
 * rockets between two berths, and a third prints counts and system times. The fleet is created
 * with the scene and disposed with it.
 */
using Vantor.Controls;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Gallery.Models;

namespace Zeph.Gallery.Entities;

[GalleryScene("fleet", "200 ships from templates as entities with views; H halves their speed, rockets make some expire")]
sealed class FleetScene : SeaScene
{
    const int Ships = 200;

    /// <summary>Rockets stay among the berths that the camera sees well.</summary>
    static readonly int[] _NearBerths = [8, 9, 10, 11, 27, 28, 29, 30, 31, 47, 48, 49, 50, 51, 52, 68, 69, 70, 71];

    readonly Entity[] _Berths = new Entity[Ships];
    DemoFleet _Fleet = null!;
    Text _Figures = null!;

    protected override void OnCreated()
    {
        Open(from: new Vector3(0, 24, -42), to: new Vector3(0, 0, 50), fieldOfView: 46);
        _Fleet = new DemoFleet();
        _Fleet.World.Systems.Measuring = true;
        _Figures = Ui.Screen("Figures", parent: Object).Panel().At(Anchor.BottomLeft, 24, 24).AsColumn(0, 16).Label("");
        // Fills the berths at once, because the timer below first comes round after 5 seconds
        // while rockets start after 0.1.
        Relieve();
        Repeat(Relieve, first: 5, every: 5);
        Repeat(Fire, first: 0.1f, every: 0.7f);
        Repeat(ShowFigures, first: 0, every: 0.5f);
    }

    protected override void OnFrame() => _Fleet.IsSlowed ^= App.Input[Key.H].WasPressed;

    protected override void OnDestroyed() => _Fleet.Dispose();

    void Relieve()
    {
        for (var berth = 0; berth < Ships; berth++)
        {
            if (!_Fleet.World.Exists(_Berths[berth]))
                _Berths[berth] = _Fleet.Launch(berth);
        }
    }

    void Fire()
    {
        var from = _Berths[SeededRandom.Shared.Pick(_NearBerths)];
        var at = _Berths[SeededRandom.Shared.Pick(_NearBerths)];
        // The two picks are independent, so they can name the same berth, or one that waits for
        // Relieve; that turn then passes without a rocket.
        if (from != at && _Fleet.World.Exists(from) && _Fleet.World.Exists(at))
            _Fleet.World.Systems.Get<DemoRocketSystem>().Fire(from, at);
    }

    void ShowFigures()
    {
        var world = _Fleet.World;
        var times = world.Systems.Times().Select(time => $"{new string(' ', 4 * time.Depth)}{time.Name}  {time.Milliseconds:0.00} ms");
        // Names what H would do next, so a slowed fleet reads "full".
        _Figures.Value = $"{world.Count<Circle>()} ships, {world.EntityCount} entities\nH: {(_Fleet.IsSlowed ? "full" : "half")} speed\n\n"
            + string.Join('\n', times);
    }
}
