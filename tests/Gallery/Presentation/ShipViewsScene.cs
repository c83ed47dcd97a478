/*
 * Puts a fleet to sea on a view range and plays a fixed course of events on it. Play spawns the
 * fleet from the table, looks up the entities, sets their throttle and helm, and then schedules
 * the gun, the dives and the hits that sink the cruiser. The dictionary it fills also serves the
 * follow camera and Bombard. With --health, Bombard runs to its end before the other events, which
 * then come later.
 */
using System.Collections;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Gallery.Models;
using Zeph.Physics;
using Zeph.Tests.Presentation;

namespace Zeph.Gallery.Presentation;

/// <summary>
/// <c>--follow SHIP</c> makes the camera follow one of them; <c>--view</c> is then relative to that ship. <c>--health 0..1</c> first makes
/// shells reduce the health of all of them to this share.
/// </summary>
[GalleryScene("ship-views", "real ships under way, turning, firing, diving and ramming; a cruiser is hit at 12 s, dies at 16 and sinks")]
sealed class ShipViewsScene : SeaScene
{
    static readonly (string Name, Vector3 Place, float Heading, float Throttle, float Helm)[] _Fleet =
    [
        ("tarrick", new(-52, 0, -48), 28, 1, 0.2f),
        ("halvgard", new(44, 0, 46), -80, 0.3f, 0),
        ("undrelle", new(2, 0, -36), 12, 0.7f, 0),
        ("velnar", new(-75, 0, 48), 90, 1, 0),
        ("farrowmar", new(-22, 0, 48), 170, 0, 0),
        ("aurevanne", new(-90, 0, 120), 80, 1, 0),
        ("skimmard", new(95, 0, 75), -90, 1, 0.1f),
        ("alcyrane", new(150, 0, 100), -95, 1, 0),
    ];

    readonly Dictionary<string, Entity> _Ships = [];
    ViewRange _Range = null!;
    Camera _Camera = null!;
    Vector3 _Offset;

    protected override void OnCreated()
    {
        _Range = new ViewRange();
        _Camera = Open(from: new Vector3(-16, 11, -36), to: new Vector3(-2, 1, 22), fieldOfView: 48);
        // Taken after Open, so a --view applies to it; the follow camera adds it to the ship's
        // position.
        _Offset = _Camera.Transform.Position;
        OceanAuthoring.Build(Seascape.Current!.Mood.Waves, Object);
        Start(Play());
    }

    protected override void OnLateFrame()
    {
        // Nothing is followed until Play has filled the dictionary, nor once the ship's entity is
        // gone. The ship's height is dropped, so waves and sinking do not move the camera.
        if (Option("--follow") is { } name && _Ships.TryGetValue(name, out var ship) && _Range.World.Exists(ship))
            _Camera.Transform.Position = _Range.ViewOf(ship).Transform.Position.WithY(0) + _Offset;
    }

    protected override void OnDestroyed() => _Range.Dispose();

    /// <summary>More of them hit the port side, and most where the houses are.</summary>
    IEnumerator Bombard(float share)
    {
        // Each shell takes at most an eighth, and the last one only the rest: a share of 0.3 gives
        // three shells of 0.125, 0.125 and 0.05.
        const int Shells = 8;
        for (int i = 0; i < Shells * share; i++)
        {
            foreach (var ship in _Ships.Values)
            {
                // Every fourth shell goes to the other side. The factor 5 scatters the order along
                // the hull: steps 0, 5, 2, 7, 4, 1, 6, 3, between -7.7 and 7.7.
                var place = new Vector3(i % 4 == 3 ? 1.2f : -1.2f, i % 3 * 0.8f + 0.4f, (i * 5 % Shells - 3.5f) * 2.2f);
                _Range.Hit(ship, MathF.Min(share - (float)i / Shells, 1f / Shells), place);
            }

            yield return Wait.Seconds(0.3);
        }
    }

    IEnumerator Play()
    {
        var ids = _Fleet.Select(ship => _Range.Spawn(ship.Name, ship.Place, ship.Heading)).ToList();
        yield return Wait.Seconds(0.1);
        // Ids were made in the table's order, so the pairs match by position.
        foreach (var (ship, id) in _Fleet.Zip(ids))
        {
            var entity = _Range.Find(id);
            _Ships[ship.Name] = entity;
            _Range.Steer(entity, ship.Throttle, ship.Helm);
        }

        if (App.Options.CommandLine.Number<float>("--health") is { } left)
            yield return Bombard(1 - left);

        var gun = _Range.TurretsOf(_Ships["tarrick"])[0];
        var cruiser = _Ships["halvgard"];
        var submarine = _Ships["undrelle"];
        _Range.Aim(gun, yaw: 35, elevation: 12);
        Repeat(() => _Range.Shoot(gun), first: 1.8f, every: 4);
        Repeat(() => _Range.World.Get<ShipDiveData>(submarine).Dive ^= true, first: 20, every: 20);
        // With the 0.1 seconds above this makes 12, and the next wait 16, when no --health delays
        // them.
        yield return Wait.Seconds(11.9);
        _Range.Hit(cruiser, share: 0.4f, new Vector3(-1, 1.5f, -4));
        yield return Wait.Seconds(4);
        _Range.Hit(cruiser, share: 1, new Vector3(-1.5f, 0.5f, 6));
    }
}
