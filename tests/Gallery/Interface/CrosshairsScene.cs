/*
 * Shows a grid of crosshairs over the sea, each with a fixed weapon type and status. OnCreated
 * makes a widget and a SightFace for each entry of _Sights and keeps them as pairs. OnLateFrame
 * then moves the progress values in those faces and draws them again, so the faces are the state
 * that lasts between frames.
 */
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Crosshairs;
using Zeph.Gallery.Models;
using Zeph.Hud.Weapons;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Weapons;

namespace Zeph.Gallery.Interface;

[GalleryScene("crosshairs", "the sight of every kind of weapon, each with another reason to hold its fire")]
sealed class CrosshairsScene : SeaScene
{
    /// <summary>
    /// The twelve sights fill three rows of four. The placement in OnCreated centres exactly three
    /// rows, so another row needs a change there.
    /// </summary>
    const int Columns = 4;

    static readonly Vector2 _Cell = new(460, 330);

    static readonly (CrosshairType Type, WeaponStatus Status)[] _Sights =
    [
        (CrosshairType.TurretBase, WeaponStatus.Ready), (CrosshairType.TurretBase, WeaponStatus.Aiming),
        (CrosshairType.TurretBase, WeaponStatus.Reloading), (CrosshairType.Machinegun, WeaponStatus.Active),
        (CrosshairType.Rocket, WeaponStatus.Capturing), (CrosshairType.TurretWithLockTarget, WeaponStatus.Ready),
        (CrosshairType.HeavyRocket, WeaponStatus.OutOfRangeBlock), (CrosshairType.UnguidedTorpedo, WeaponStatus.Blocked),
        (CrosshairType.Airbomb, WeaponStatus.NoAmmo), (CrosshairType.StraightLanding, WeaponStatus.Ready),
        (CrosshairType.HelicopterLanding, WeaponStatus.Reloading), (CrosshairType.Default, WeaponStatus.Inactive),
    ];

    readonly List<(MainCrosshairWidget Widget, SightFace Face)> _Shown = [];
    Camera _Camera = null!;

    protected override void OnCreated()
    {
        _Camera = Open(new Vector3(0, 8, 0), new Vector3(0, 0, 60), 50);
        var screen = Ui.Screen("Crosshairs", parent: Object);
        foreach (var (index, (type, status)) in _Sights.Index())
        {
            // Columns run from -1.5 to 1.5 and rows from 1 down to -1, both in cells. Index 5
            // gives column -0.5 and row 0, thus (-230, 0).
            var place = new Vector2(index % Columns - (Columns - 1) / 2f, 1 - index / Columns) * _Cell;
            var cell = screen.Box().Sized(_Cell.X, screen.RectTransform.Size.Y).At(Anchor.Center, place.X, place.Y + 30);
            cell.SeaLabel(type.ToString()).At(Anchor.Center, 0, 90);
            _Shown.Add((new MainCrosshairWidget(cell), FaceOf(type, status)));
        }
    }

    protected override void OnLateFrame()
    {
        // Rises from 0 to 1 and starts again every 4 units of game time. At time 5 the share is
        // 0.25 and SecondsLeft is 3.
        float share = Maths.Repeat((float)App.Clock.GameTime / 4, 1);
        foreach (var (widget, face) in _Shown)
        {
            face.Weapon = face.Weapon with { Progress = share, SecondsLeft = 4 * (1 - share) };
            // A lock builds up only while the weapon is capturing; in the other states it counts
            // as complete.
            face.Lock = face.Weapon.Status is WeaponStatus.Capturing ? share : 1;
            widget.Show(face, _Camera, inMiles: false);
        }
    }

    /// <summary>
    /// Derives the whole face from type and status, so that its values agree: reloading and missing
    /// ammunition both mean nothing loaded.
    /// </summary>
    static SightFace FaceOf(CrosshairType type, WeaponStatus status)
    {
        bool isLoaded = status is not (WeaponStatus.Reloading or WeaponStatus.NoAmmo);
        // 300 lies beyond the MaxRange of 260 below, and 180 within it.
        float distance = status is WeaponStatus.OutOfRangeBlock ? 300 : 180;
        return new SightFace
        {
            Type = type,
            Weapon = new WeaponFace(
                "", status, Ammunition: status is WeaponStatus.NoAmmo ? 0 : null, Loaded: isLoaded ? 3 : 0, Magazine: 4,
                Obstacle: status is WeaponStatus.Inactive ? Obstacle.UnderWater : Obstacle.None),
            IsEmpty = !isLoaded,
            IsRecharging = status is WeaponStatus.Reloading,
            MaxRange = 260,
            PointDistance = distance,
            TargetDistance = distance,
            Spread = type is CrosshairType.TurretWithLockTarget ? 0 : 0.014f,
            Target = new Vantor.Entities.Entity(1, 1),
            Turrets = { new(status is WeaponStatus.Aiming ? -20 : 0, status is not WeaponStatus.Aiming, isLoaded), new(35, false, true) },
        };
    }
}
