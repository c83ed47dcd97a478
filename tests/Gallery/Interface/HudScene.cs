/*
 * Shows the battle HUD over moving ships. OnCreated launches the player's ship and the others,
 * builds islands as a backdrop and gives each other ship a label. OnLateFrame moves the camera
 * with the player's ship, updates the HUD and then places the labels and the target's brackets by
 * projecting the ships' positions through that camera.
 */
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Gallery.Models;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Models.Land;
using Zeph.Tests;

namespace Zeph.Gallery.Interface;

[GalleryScene("hud", "the battle screen over the sea, with moving values; its buttons can be clicked")]
sealed class HudScene : SeaScene
{
    const float Speed = 3.5f;

    /// <summary>
    /// The last entry is the target: its label is shown open and the brackets follow it, so the
    /// order matters.
    /// </summary>
    static readonly (string Ship, string Icon, string Name, Side Side, Vector3 Place, float Hull)[] _Others =
    [
        ("sorvennar", "frigate", "Kestrel", Side.Ally, new(-24, 0, 58), 0.86f),
        ("drakmoor", "cruiser", "Ironvale", Side.Enemy, new(-46, 0, 230), 0.52f),
        ("empyrant", "carrier", "Summit", Side.Enemy, new(118, 0, 215), 0.95f),
        ("tarrick", "destroyer", "Corsair", Side.Enemy, new(5.2f, 0, 76), 0.38f),
    ];

    readonly List<(Transform Ship, ShipLabel Label, float Hull)> _Labels = [];
    SampleHud _Hud = null!;
    Camera _Camera = null!;
    Transform _Own = null!;
    RectTransform _Brackets = null!;

    protected override void OnCreated()
    {
        _Camera = Open(new Vector3(0, 5.2f, -17), new Vector3(0, 1.6f, 60), 42);
        _Own = Launch(ShipRoster.Require("khelmarrow"), new Vector3(-0.4f, 0, -7), 0, Speed).Transform;
        LandObjects.Build(new MapLayout
        {
            Name = "Backdrop", Size = 2000, Depth = 30, Mood = "clear",
            Islands = [new(new(-210, 520), 75, 26, 3), new(new(130, 700), 85, 22, 5), new(new(330, 540), 85, 26, 8)],
        }, Object);

        // Has to exist before the labels and brackets, which are created inside its Marks.
        _Hud = new SampleHud(Object);
        foreach (var (ship, icon, name, side, place, hull) in _Others)
        {
            var label = new ShipLabel(_Hud.Marks);
            label.Identify(icon, side);
            // The distance is worked out once from the starting place: (-24, 0, 58) is about 62.8
            // long, which gives 5.02 km.
            label.Describe(name, ShipRoster.Require(ship).Name, $"{place.Length() * 0.08f:0.00} km");
            _Labels.Add((Launch(ShipRoster.Require(ship), place, -80, Speed * 0.8f).Transform, label, hull));
        }

        _Brackets = ShipLabel.Brackets(_Hud.Marks, Palette.Enemy).Sized(290, 108);
    }

    protected override void OnLateFrame()
    {
        // Comes before the calls of Follow, which project through this camera. The ship's height
        // is dropped, so its vertical movement does not shake the view.
        _Camera.Transform.Position = _Own.Position.WithY(0) + new Vector3(0.4f, 5.2f, -17);
        _Hud.Show((float)App.Clock.GameTime);
        foreach (var (ship, label, hull) in _Labels)
        {
            Follow(label.RectTransform, ship.Position.WithY(7.5f), 16);
            label.Show(hull, isOpen: label == _Labels[^1].Label, App.Clock.DeltaTime);
        }

        Follow(_Brackets, _Labels[^1].Ship.Position.WithY(3.4f), 0);
    }

    /// <summary>
    /// Viewport coordinates have their origin in a corner and marks theirs in the centre, hence the
    /// shift by a half. On an area of 1600 by 900 the point (0.75, 0.5) lands at (400, 0), plus the
    /// offset above. Points behind the camera have no positive Z and are hidden.
    /// </summary>
    void Follow(RectTransform mark, Vector3 point, float above)
    {
        var seen = _Camera.WorldToViewport(point);
        mark.Shown(seen.Z > 0).AnchoredPosition = (seen.AsVector2() - new Vector2(0.5f)) * _Hud.Marks.Size + new Vector2(0, above);
    }
}
