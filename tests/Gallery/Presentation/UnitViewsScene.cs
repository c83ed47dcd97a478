/*
 * Sets out the catalogue's units and projectiles as entities with views, for looking at and not
 * for play. Units with a body fill rows of six over the sea, and the projectiles hang in closer
 * rows of twelve before the camera. Place makes both kinds from prototypes in the range's world.
 */
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Tests.Presentation;

namespace Zeph.Gallery.Presentation;

[GalleryScene("unit-views", "the entities of all units with their views, in rows; in front, those of all projectiles")]
sealed class UnitViewsScene : SeaScene
{
    const int InRow = 6;

    ViewRange _Range = null!;

    protected override void OnCreated()
    {
        _Range = new ViewRange();
        Open(from: new Vector3(0, 9, -19), to: new Vector3(0, 1, 2), fieldOfView: 48);
        OceanAuthoring.Build(Seascape.Current!.Mood.Waves, Object);
        // Units without a body are dropped before counting, so they leave no gaps. Index 7 is
        // column 1 of row 1, at x -7.5 and z 5.
        foreach (var (index, unit) in ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Body is not null).Index())
            Place(PrefabPaths.Ships + unit.MainItemId, new Vector3(5 * (index % InRow) - 12.5f, 0.6f, 7 * (index / InRow) - 2));
        // Whole-number division starts a new row after twelve: index 13 stands at x -3.6, one unit
        // behind index 1.
        foreach (var (index, shot) in ItemCatalogue.Shipped.Projectiles.Index())
        {
            var place = new Vector3(0.8f * (index % 12) - 4.4f, 4.3f, -12.5f + index / 12);
            var entity = Place(PrefabPaths.Projectiles + shot.Id, place);
            _Range.World.Add(entity, new ProjectileSpawnTransformData { Position = place, Rotation = Quaternion.Identity });
            _Range.World.Add<RealTag>(entity);
            // Without a lifetime the projectile does not run out and stays on show.
            _Range.World.Remove<LifeTimeData>(entity);
        }
    }

    protected override void OnDestroyed() => _Range.Dispose();

    Entity Place(string path, Vector3 place)
    {
        var entity = _Range.World.Instantiate(_Range.World.Prototypes.Get(path), place, Rotations.Euler(0, 140, 0));
        _Range.World.Add<LocalVisibleTag>(entity);
        return entity;
    }
}
