/*
 * Spawns one ship, hits it ten times in a row and leaves the marks to be seen. Hits come from a
 * table of shares, or with --even from a regular line, and Play scales them to the ship's own
 * size, so the same pattern fits any hull.
 */
using System.Collections;
using Vantor.Drawing.Outdoors;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Physics;
using Zeph.Tests.Presentation;

namespace Zeph.Gallery.Presentation;

[GalleryScene("wounds", "a ship after ten hits, light and heavy, or as many --even ones: --item NAME; all show after 8 seconds")]
sealed class WoundsScene : SeaScene
{
    /// <summary>The share of her health that each takes, and where: shares of her length and of her freeboard.</summary>
    static readonly (float Share, float Z, float Y)[] _Hits =
    [
        (0.02f, 0.36f, 0.6f), (0.12f, 0.2f, 0.5f), (0.015f, 0.27f, 1), (0.03f, 0.08f, 0.3f), (0.02f, 0, 1.4f),
        (0.05f, -0.09f, 0.8f), (0.015f, -0.02f, 0.5f), (0.17f, -0.24f, 0.6f), (0.03f, -0.33f, 1), (0.02f, -0.41f, 0.4f),
    ];

    ViewRange _Range = null!;

    protected override void OnCreated()
    {
        var ship = ShipRoster.Require(Option("--item") ?? "halvgard");
        float length = ship.Model.Length;
        _Range = new ViewRange();
        // Camera and target scale with the ship's length, so long and short ships fill the picture
        // alike.
        Open(new Vector3(0.1f, 0.22f, -1.15f) * length, new Vector3(0, 0.05f, 0) * length, fieldOfView: 28);
        OceanAuthoring.Build(Seascape.Current!.Mood.Waves, Object);
        Start(Play(ship));
    }

    protected override void OnDestroyed() => _Range.Dispose();

    IEnumerator Play(ShipItem item)
    {
        uint id = _Range.Spawn(item.Id, Vector3.Zero, 90);
        // The entity does not exist at once after Spawn, so this waits frame by frame until Find
        // returns it.
        while (_Range.Find(id).IsNull)
            yield return Wait.NextFrame;
        var ship = _Range.Find(id);
        var shape = item.Model;
        bool isEven = App.Options.CommandLine.Has("--even");
        foreach (var (index, (share, z, y)) in _Hits.Index())
        {
            // Even hits run along the side from -0.405 to 0.405 of the length. Ten of 0.05 take
            // half her health, close to the 0.49 of the table.
            var place = isEven ? new Vector3(1, 0.6f, (index - 4.5f) * 0.09f) : new Vector3(1, y, z);
            _Range.Hit(ship, isEven ? 0.05f : share, place * new Vector3(shape.Beam / 2, shape.Freeboard, shape.Length));
            yield return Wait.Seconds(0.3);
        }
    }
}
