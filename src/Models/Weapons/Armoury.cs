/*
 * Builds the geometry of a weapon in two halves, one that turns with the yaw and one that also
 * tilts with the pitch. Build makes an Armoury for one look and livery, sets the same scale on
 * both mesh builders, and lets Add run the method for the form. That method fills _Yaw with what
 * stands on the deck and _Pitch with what is raised, the latter measured from the pitch pivot, as
 * the muzzles are. Cheeks, Trunnion, Barrels and Hatch are shared between the forms and take their
 * positions from the rig or the house.
 */
namespace Zeph.Models.Weapons;

/// <summary>The two moving parts of a weapon, each around its own pivot; see <see cref="WeaponRig"/>.</summary>
public sealed record WeaponGeometry(Geometry YawPart, Geometry PitchPart);

/// <summary>Builds guns and launchers. All sizes here are multiplied by the rig's scale.</summary>
public sealed class Armoury
{
    readonly MeshBuilder _Yaw = new(), _Pitch = new();
    readonly PaintScheme _Paint;
    readonly WeaponRig _Rig;
    readonly bool _IsModern;

    Armoury(WeaponLook look, Livery livery)
    {
        _Paint = PaintScheme.Of(livery);
        var rig = WeaponRig.Of(look);
        // The rig is divided by its scale because Build multiplies all it draws by the same
        // number. At a scale of 2 a muzzle at z = 3 is kept as 1.5 and drawn at 3 again, so the
        // barrels end where the rig puts the muzzles.
        _Rig = rig with { PitchPivot = rig.PitchPivot / rig.Scale, Muzzles = [.. rig.Muzzles.Select(muzzle => muzzle / rig.Scale)] };
        // From tier 5 on, Gun and HeavyGun get another house, and Barrels gives its sleeves 6
        // sides instead of 10.
        _IsModern = look.Tier >= 5;
    }

    static Vector3 Up => Vector3.UnitY;
    static Vector3 Ahead => Vector3.UnitZ;

    /// <summary>
    /// This reads as half the width only if the muzzles lie evenly about x = 0; a single central
    /// one gives 0. Max throws on an empty list, so forms that use this need at least one muzzle.
    /// </summary>
    float HalfSpread => _Rig.Muzzles.Max(muzzle => muzzle.X);

    public static WeaponGeometry Build(WeaponLook look, Livery livery)
    {
        var armoury = new Armoury(look, livery);
        float scale = armoury._Rig.Scale;
        // Both scales have to be open while the form is drawn, and they are closed again before
        // the meshes are built.
        using (armoury._Yaw.At(Vector3.Zero, scale: scale))
        using (armoury._Pitch.At(Vector3.Zero, scale: scale))
            armoury.Add(look.Form);
        return new WeaponGeometry(armoury._Yaw.Build(), armoury._Pitch.Build());
    }

    void Add(WeaponForm form)
    {
        // A form without an entry adds nothing to either part.
        Action? build = form switch
        {
            WeaponForm.Gun => Gun,
            WeaponForm.HeavyGun => HeavyGun,
            WeaponForm.Mortar => Mortar,
            WeaponForm.AutoCannon => AutoCannon,
            WeaponForm.PointDefence => PointDefence,
            WeaponForm.Flak => Flak,
            WeaponForm.SkyLauncher => SkyLauncher,
            WeaponForm.Canisters => Canisters,
            WeaponForm.Cells => Cells,
            WeaponForm.Silo => Silo,
            WeaponForm.TorpedoTubes => TorpedoTubes,
            _ => null,
        };
        build?.Invoke();
    }

    void Gun()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.07f, 0.31f, 0.3f, 16);
        // The house widens with the barrels: a HalfSpread of 0.1 makes the modern one 0.72 wide.
        var house = _IsModern
            ? new Prism(new(0, 0.06f, 0), new(0.62f + HalfSpread, 0.4f, 0.86f), 0.34f, 0.1f, 0.14f, 0.06f, new(0.1f, 0.2f))
            : new Prism(new(0, 0.06f, -0.02f), new(0.56f + HalfSpread, 0.4f, 0.74f), 0.2f, 0.06f, 0.08f, 0.13f);
        _Yaw.Block(_Paint.Wall, house, _Paint.Plain);
        _Yaw.Box(_Paint.Dark, house.Top + new Vector3(0.1f, 0, -0.06f), new Vector3(0.09f, 0.045f, 0.11f));
        Hatch(house);
        Trunnion(0.15f, 0.07f);
        Barrels(0.026f, sleeve: 0.36f);
    }

    void HeavyGun()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.09f, 0.56f, 0.55f, 20);
        var house = _IsModern
            ? new Prism(new(0, 0.08f, -0.06f), new(1.2f, 0.43f, 1.44f), 0.42f, 0.12f, 0.17f, 0.1f, new(0.12f, 0.3f))
            : new Prism(new(0, 0.08f, -0.08f), new(1.16f, 0.42f, 1.36f), 0.24f, 0.05f, 0.07f, 0.17f, new(0, 0.14f));
        _Yaw.Block(_Paint.Wall, house, _Paint.Plain);
        // At 1.36 wide, this bar stands out 0.08 on each side of the modern house and 0.1 on each
        // side of the older one.
        _Yaw.Block(_Paint.Plain.Shade(0.85f), new Prism(new(0, 0.36f, -0.48f), new(1.36f, 0.11f, 0.16f), Cut: 0.03f));
        _Yaw.BothSides(() =>
        {
            // Fittings are placed from house.Top, so they follow whichever of the two houses was
            // chosen.
            _Yaw.Post(_Paint.Plain, house.Top + new Vector3(0.26f, 0, 0.14f), 0.06f, 0.07f, 0.055f);
            _Yaw.Box(_Paint.Slats, house.Top + new Vector3(0.2f, 0, -0.26f), new Vector3(0.16f, 0.035f, 0.2f));
        });
        Hatch(house);
        // There is no Trunnion here. Each barrel has its own collar instead, which starts level
        // with the pivot and narrows from 0.13 to 0.06.
        foreach (var muzzle in _Rig.Muzzles)
            _Pitch.Lathe(_Paint.Dark, muzzle with { Z = 0 }, Ahead, 10, new(0, 0.13f), new(0.2f, 0.115f), new(0.34f, 0.06f));
        Barrels(0.042f, sleeve: 0.75f);
    }

    void Mortar()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.06f, 0.28f, sides: 14);
        var house = new Prism(new(0, 0.05f, -0.04f), new(0.58f, 0.3f, 0.62f), 0.2f, 0.05f, 0.07f, 0.1f);
        _Yaw.Block(_Paint.Wall, house, _Paint.Plain);
        Hatch(house);
        Trunnion(0.16f, 0.09f);
        Barrels(0.052f, sleeve: 0.26f);
    }

    void AutoCannon()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.08f, 0.17f, 0.14f, 12);
        _Yaw.Block(_Paint.Wall, new Prism(new(0, 0.07f, -0.02f), new(0.3f, 0.23f, 0.38f), 0.12f, 0.04f, 0.05f, 0.06f));
        _Yaw.Box(_Paint.Dark, new(-0.17f, 0.1f, -0.04f), new(0.08f, 0.13f, 0.2f));
        _Yaw.Ball(Finish.Glass, new(0.08f, 0.33f, -0.04f), 0.04f, 8);
        Trunnion(0.08f, 0.04f);
        Barrels(0.012f, sleeve: 0.22f);
    }

    void PointDefence()
    {
        _Yaw.Block(_Paint.Wall, new Prism(Vector3.Zero, new(0.3f, 0.12f, 0.32f), Cut: 0.06f));
        // The uprights are 0.05 thick, so their inner faces are at 0.09, which leaves 0.005 beside
        // the tilting drum and box of 0.085. They start at 0.04 and are as high as the pivot, so
        // they end 0.04 above it.
        Cheeks(0.115f, 0.18f);
        // Each pair is a distance along the axis and a radius. The last radius of 0 closes the
        // dome.
        _Pitch.Lathe(Finish.White, Up * 0.02f, Up, 12, new(0, 0.085f), new(0.2f, 0.085f), new(0.25f, 0.07f), new(0.28f, 0.04f),
            new(0.29f, 0));
        _Pitch.Box(_Paint.Plain, -Up * 0.05f, new(0.17f, 0.09f, 0.2f));
        _Pitch.Tube(_Paint.Dark, new(0, -0.08f, -0.1f), new(0, -0.08f, 0.12f), 0.055f);
        Barrels(0.012f, sleeve: 0.16f);
    }

    void Flak()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.06f, 0.22f, sides: 14);
        Cheeks(HalfSpread + 0.08f, 0.26f);
        _Yaw.BothSides(() =>
        {
            using var shield = _Yaw.At(new Vector3(HalfSpread + 0.11f, 0.06f, 0.14f), yaw: 22, pitch: -14);
            _Yaw.Box(_Paint.Wall, Vector3.Zero, new(0.14f, 0.24f, 0.02f));
        });
        // Half this width is HalfSpread + 0.035, and the cheeks begin at HalfSpread + 0.055, so
        // the block can tilt between them.
        _Pitch.Box(_Paint.Dark, new(0, -0.04f, -0.04f), new(2 * HalfSpread + 0.07f, 0.08f, 0.26f));
        _Pitch.Box(Finish.Bronze, new(0, 0.04f, -0.06f), new(2 * HalfSpread + 0.02f, 0.05f, 0.06f));
        Barrels(0.014f, sleeve: 0.22f);
    }

    void SkyLauncher()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.1f, 0.19f, 0.16f, 12);
        Cheeks(0.17f, 0.2f);
        // Starting 0.14 below the pivot and 0.28 high, the box is centred on the axis around which
        // it tilts.
        _Pitch.Block(_Paint.Light, new Prism(-Up * 0.14f, new(0.28f, 0.28f, 0.46f), Cut: 0.01f));
        foreach (var muzzle in _Rig.Muzzles)
            _Pitch.Disc(Finish.Red, muzzle, Ahead, 0.048f, 10);
    }

    void Canisters()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.05f, 0.26f, sides: 14);
        Cheeks(0.2f, 0.34f);
        foreach (var muzzle in _Rig.Muzzles)
        {
            _Pitch.Tube(_Paint.Light, muzzle with { Z = -0.32f }, muzzle, 0.074f, sides: 10);
            // The lid lies 0.006 ahead of the tube's end, since two faces in one plane would
            // flicker.
            _Pitch.Disc(_Paint.Dark, muzzle + Ahead * 0.006f, Ahead, 0.062f, 10);
            foreach (float z in (float[])[-0.26f, 0.05f, 0.34f])
                _Pitch.Tube(_Paint.Metal.Shade(0.7f), muzzle with { Z = z }, muzzle with { Z = z + 0.035f }, 0.086f, sides: 10);
        }
    }

    void Cells()
    {
        _Yaw.Block(_Paint.Wall, new Prism(Vector3.Zero, new(0.7f, 0.1f, 0.7f), Side: 0.01f, Cut: 0.03f), _Paint.Dark);
        // Column and row come from the remainder and the whole-number division by 4, and taking
        // off 1.5 centres them: cell 6 is column 2, row 1, at x = 0.08 and z = -0.08. Lids of
        // 0.128 on a pitch of 0.16 leave gaps of 0.032.
        for (int i = 0; i < 16; i++)
            _Yaw.Box(_Paint.Light, new((i % 4 - 1.5f) * 0.16f, 0.1f, (i / 4 - 1.5f) * 0.16f), new(0.128f, 0.022f, 0.128f));
        _Yaw.BothSides(() => _Yaw.Line(Finish.Yellow, new(0.315f, 0.1f, -0.3f), new(0.315f, 0.1f, 0.3f), 0.014f));
    }

    void Silo()
    {
        _Yaw.Block(_Paint.Wall, new Prism(Vector3.Zero, new(0.72f, 0.1f, 0.72f), 0.02f, 0.02f, 0.02f, 0.14f), _Paint.Dark);
        // The lid belongs to the yaw part, as does all of the silo, so raising the weapon moves
        // none of it.
        _Yaw.Lathe(_Paint.Light, Up * 0.1f, Up, 18, new(0, 0.26f), new(0.05f, 0.26f), new(0.085f, 0.18f), new(0.1f, 0));
        _Yaw.Circle(Finish.Red, Up * 0.1f, 0.29f, 0.03f);
        _Yaw.Box(_Paint.Metal, new(0, 0.1f, -0.2f), new(0.14f, 0.11f, 0.26f));
    }

    void TorpedoTubes()
    {
        _Yaw.Post(_Paint.Plain, Vector3.Zero, 0.09f, 0.2f, 0.17f, 12);
        // The frames reach 0.065 past the outermost tube's middle, 0.017 more than the tube's
        // radius.
        foreach (float z in (float[])[-0.16f, 0.16f])
            _Pitch.Box(_Paint.Dark, new(0, -0.08f, z), new(2 * HalfSpread + 0.13f, 0.14f, 0.035f));
        foreach (var muzzle in _Rig.Muzzles)
        {
            _Pitch.Tube(_Paint.Light, muzzle with { Z = -0.27f }, muzzle, 0.048f, sides: 10);
            _Pitch.Ball(_Paint.Plain, muzzle with { Z = -0.26f }, 0.052f, 8);
            // A ball of 0.04 set back by 0.012 shows 0.028 of itself in front of the tube, as a
            // torpedo's nose.
            _Pitch.Ball(Finish.Bronze.Shade(0.6f), muzzle - Ahead * 0.012f, 0.04f, 8);
        }
    }

    /// <summary>The two uprights that hold the pitch part of an open mount.</summary>
    void Cheeks(float x, float length) => _Yaw.BothSides(() =>
        _Yaw.Block(_Paint.Wall,
            new Prism(new(x, 0.04f, 0), new(0.05f, _Rig.PitchPivot.Y, length), length * 0.28f, length * 0.28f, Cut: 0.01f)));

    void Trunnion(float radius, float overhang)
    {
        // A drum around the pitch axis keeps its outline at every elevation, so the front of the
        // mount stays filled while the barrels move. A HalfSpread of 0.1 and an overhang of 0.07
        // make it reach from -0.17 to 0.17.
        var half = Vector3.UnitX * (HalfSpread + overhang);
        _Pitch.Tube(_Paint.Plain.Shade(0.7f), -half, half, radius, sides: 12);
    }

    void Barrels(float radius, float sleeve)
    {
        // Each barrel is a tapering sleeve from the pivot to "sleeve", a thinner tube from there
        // to the muzzle, a ring around the last 2.4 radii and a dark disc for the bore. The sleeve
        // has to be shorter than the muzzle's z, or the second tube would run backwards.
        foreach (var muzzle in _Rig.Muzzles)
        {
            _Pitch.Tube(_Paint.Plain, muzzle with { Z = 0 }, muzzle with { Z = sleeve }, radius * 1.8f, radius * 1.45f, _IsModern ? 6 : 10);
            _Pitch.Tube(_Paint.Metal.Shade(0.62f), muzzle with { Z = sleeve }, muzzle, radius * 1.2f, radius * 0.85f);
            _Pitch.Tube(Finish.Steel, muzzle - Ahead * radius * 2.4f, muzzle, radius * 1.15f);
            _Pitch.Disc(Finish.Soot, muzzle + Ahead * 0.004f, Ahead, radius * 0.75f);
        }
    }

    void Hatch(Prism house)
    {
        // The frame is taken from the back wall itself, 0.04 above the house's foot, so the hatch
        // sits on the wall of either house. Its height is 60% of the house's: 0.24 for one of 0.4.
        using var frame = _Yaw.In(house.WallFrame(Prism.BackWall, 0.5f, house.Foot.Y + 0.04f));
        _Yaw.Box(_Paint.Plain.Shade(0.7f), Vector3.Zero, new(0.14f, house.Size.Y * 0.6f, 0.025f));
    }
}
