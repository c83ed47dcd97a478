/*
 * Assembles a landing vehicle from simple solids. Build picks a tracked hull or a truck by the
 * form, then adds that form's turret, rocket or shelter with its fittings. Everything goes into
 * the MeshBuilder given to the constructor, under one scale that Build sets, so the helpers count
 * on being called from there. Ahead is +z, and parts that come in pairs are written for the +x
 * side inside BothSides. Moving parts are made through Turning, with coordinates measured from
 * their own pivot.
 */
using Zeph.Models.Ships;
using Zeph.Models.Weapons;

namespace Zeph.Models.Units;

/// <summary>Builds landing vehicles, standing on y = 0. Sizes here are shares of their length.</summary>
sealed class Vehicles(MeshBuilder mesh, UnitShape shape)
{
    /// <summary>Of a belt's ends, and the height of the wheels in it.</summary>
    const float BeltRadius = 0.062f;

    static readonly Finish _Drab = new(new Vector3(0.075f, 0.094f, 0.056f), Surface.Plates);
    static readonly Finish _Links = new(new Vector3(0.09f, 0.084f, 0.075f), Surface.Belt);

    /// <summary>
    /// The scheme is handed whole to Radars, so its Wall is replaced here to offer the hull's drab
    /// there instead of the livery's own.
    /// </summary>
    readonly PaintScheme _Paint = PaintScheme.Of(shape.Livery) with { Wall = _Drab };

    public void Build()
    {
        // The scale holds until Build returns, so the numbers below are shares of the length: at a
        // length of 8, the truck's chassis of 0.96 comes out 7.68 long.
        using var scaled = mesh.At(Vector3.Zero, scale: shape.Length);
        // A form other than these two gets the truck, and one without a case in the switch below
        // would stay a bare truck.
        if (shape.Form is UnitForm.ShoreGun or UnitForm.FlakTrack)
            TrackedHull();
        else
            Truck();
        switch (shape.Form)
        {
            case UnitForm.ShoreGun:
                Turret(0.62f, 0.018f, 10, [0]);
                break;
            case UnitForm.FlakTrack:
                // The barrels stand in pairs 0.03 apart. Turret gives them sleeves of twice their
                // radius, 0.018, so the two sleeves of a pair run into each other.
                Turret(0.42f, 0.009f, 35, [-0.19f, -0.16f, 0.16f, 0.19f], hasRadar: true);
                break;
            case UnitForm.RocketTruck:
                Rocket();
                break;
            case UnitForm.RepairPost:
                Shelter();
                mesh.Tube(Finish.Yellow, new(0, 0.42f, 0.1f), new(0, 0.68f, -0.5f), 0.028f, 0.016f, 4);
                mesh.Rod(Finish.Steel, new(0, 0.68f, -0.5f), new(0, 0.45f, -0.55f), 0.005f);
                break;
            case UnitForm.SignalPost:
                Shelter();
                mesh.Post(_Paint.Metal, new(0, 0.42f, -0.3f), 0.42f, 0.025f, 0.014f, 6);
                Radars.Plate(mesh, _Paint, new(0, 0.8f, -0.3f), 0.18f);
                Radars.Dome(mesh, _Paint, new(0, 0.42f, 0.02f), 0.08f);
                break;
        }
    }

    void TrackedHull()
    {
        mesh.Block(_Drab, new Prism(new(0, 0.1f, 0), new(0.48f, 0.13f, 0.98f), 0.2f, 0.04f, 0.03f, 0.03f));
        mesh.BothSides(() =>
        {
            // Belt has faces only outwards and along its outer edge, so this dark block fills the
            // loop and closes the view through it. It is narrower than the wheels, whose outer
            // ends stay visible.
            mesh.Box(Finish.Soot, new(0.22f, 0.018f, 0), new(0.06f, 0.088f, 0.8f));
            RunOnSide(UnitBuilder.Belt, 0, Belt);
            // Six wheels from -0.395 to 0.395. Their radius of 0.045 just fits the belt's inner
            // radius of 0.062 - 0.015 = 0.047, and their outer end at 0.057 stands 0.002 proud of
            // the belt's edge.
            for (int i = 0; i < 6; i++)
                RunOnSide(UnitBuilder.BeltWheel, i * 0.158f - 0.395f, wheel => Wheel(wheel, _Paint.Dark, radius: 0.045f, -0.05f, 0.057f));
        });
        Stern();

        // With the pivot at BeltRadius above the ground, a belt drawn around it touches y = 0.
        void RunOnSide(string name, float z, Action<MeshBuilder> build) =>
            mesh.Turning(name, new(0.22f, BeltRadius, z), Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, build);
    }

    /// <summary>
    /// Two half circles and the straight parts between them. The links are numbered in the direction in which the belt runs when the
    /// vehicle drives ahead.
    /// </summary>
    static void Belt(MeshBuilder belt)
    {
        const int bends = 6;
        const float halfWidth = 0.055f, thickness = 0.015f, bend = MathF.PI * BeltRadius / bends;
        // The belt is two straights and two half circles, so half its length less one half circle
        // leaves one straight. The last Run is therefore BeltLinks * BeltLink, and the links meet
        // at the seam uncut as long as BeltLinks is whole. The product must exceed the two half
        // circles, about 0.39, or the straight turns negative.
        const float straight = UnitBuilder.BeltLinks * UnitBuilder.BeltLink / 2 - bends * bend;

        // From the front end back over the ground, up at the stern, forwards again above the wheels, and down at the front.
        List<(Vector3 Out, float Z, float Run)> line = [(-Vector3.UnitY, straight / 2, 0)];
        foreach (int end in (int[])[0, 1])
        {
            // End 0 takes steps 0 to 6 and end 1 takes 6 to 12. Step 6 comes twice, at -straight /
            // 2 and at straight / 2, and the quad between those two points is the upper run. At
            // step 3 Out is (0, 0, -1), the sternmost point, and at step 9 it is (0, 0, 1).
            for (int i = end * bends; i <= (end + 1) * bends; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / bends);
                line.Add((new(0, -cos, -sin), (end - 0.5f) * straight, (end + 1) * straight + i * bend));
            }
        }

        // The last point lies where the first does but keeps its own Run. Joining back to the
        // first would squeeze all the links, in reverse, into one quad.
        for (int i = 0; i + 1 < line.Count; i++)
        {
            var from = line[i];
            var to = line[i + 1];
            belt.Quad(Tread(from, -halfWidth), Tread(from, halfWidth), Tread(to, halfWidth), Tread(to, -halfWidth));
            belt.Quad(Edge(from, 0), Edge(from, thickness), Edge(to, thickness), Edge(to, 0));
        }

        // Tread and Edge add separate corners even where they meet, because one needs a normal
        // pointing out of the belt and the other a normal pointing sideways.
        int Tread((Vector3 Out, float Z, float Run) at, float x) => Corner(at, x, BeltRadius, at.Out);
        int Edge((Vector3 Out, float Z, float Run) at, float depth) => Corner(at, halfWidth, BeltRadius - depth, Vector3.UnitX);
        int Corner((Vector3 Out, float Z, float Run) at, float x, float radius, Vector3 normal) =>
            belt.Add(new Vector3(x, 0, at.Z) + at.Out * radius, normal, _Links, at.Run / UnitBuilder.BeltLink);
    }

    /// <summary>A wheel on either side, between two distances from the middle.</summary>
    void Axle(float z, Finish tyre, float radius, float from, float to)
    {
        // Rolling speed divided by the radius gives radians. The radius is a share, so it is first
        // brought to full size: at a length of 8, 0.075 becomes 0.6, and a rolling speed of 6
        // gives 10 radians or about 573 degrees.
        float fullSpeed = UnitBuilder.FullRollingSpeed / (radius * shape.Length) * Maths.ToDegrees;
        mesh.Turning("Axle", new(0, radius, z), Vector3.UnitX, idleSpeed: 0, fullSpeed,
            axle => axle.BothSides(() => Wheel(axle, tyre, radius, from, to)));
    }

    /// <summary>The spokes show that it turns.</summary>
    static void Wheel(MeshBuilder part, Finish tyre, float radius, float from, float to)
    {
        part.Tube(tyre, Vector3.UnitX * from, Vector3.UnitX * to, radius, sides: 10);
        using var detail = part.Detail();
        // Two bars at right angles make a cross. Each begins 0.7 radii below the hub and is 1.4
        // radii high, which centres it. They sit at the end given by "to", so that has to be the
        // outer one.
        foreach (float pitch in (float[])[0, 90])
        {
            using var turned = part.At(Vector3.Zero, pitch: pitch);
            part.Box(_Drab.Shade(1.2f), new(to, -0.7f * radius, 0), new(0.01f, 1.4f * radius, 0.3f * radius));
        }
    }

    /// <summary>The details of the stern, since the player who commands the vehicle sees it from behind.</summary>
    void Stern()
    {
        // This fits between the belts: it reaches 0.15 to each side, and they begin at 0.22 -
        // 0.055 = 0.165.
        mesh.Box(_Paint.Dark, new(0, 0.045f, 0), new(0.3f, 0.06f, 0.86f));
        mesh.Box(Finish.Steel.As(Surface.Slats), new(0, 0.125f, -0.47f), new(0.2f, 0.065f, 0.03f));
        mesh.Rod(Finish.Steel, new(-0.16f, 0.11f, -0.5f), new(0.16f, 0.11f, -0.5f), 0.006f);
        mesh.BothSides(() =>
        {
            mesh.Box(_Drab.Shade(1.2f), new(0.2f, 0.2f, -0.36f), new(0.07f, 0.06f, 0.2f));
            mesh.Box(Finish.Red, new(0.17f, 0.165f, -0.475f), new(0.035f, 0.016f, 0.02f));
        });
    }

    void Truck()
    {
        mesh.Box(_Paint.Dark, new(0, 0.1f, 0), new(0.36f, 0.08f, 0.96f));
        var cab = new Prism(new(0, 0.14f, 0.37f), new(0.38f, 0.23f, 0.26f), 0.06f, 0, 0.02f, 0.02f);
        mesh.Block(_Drab, cab);
        // The back wall gets no window. The 0.3 is a height above the ground, not above the cab's
        // foot, and is passed twice so that the glass is sized for the wall's length where it
        // hangs.
        foreach (int wall in (int[])[Prism.StarboardWall, Prism.FrontWall, Prism.PortWall])
        {
            using var frame = mesh.In(cab.WallFrame(wall, 0.5f, 0.3f));
            mesh.Panel(Finish.Glass, Vector3.UnitZ * 0.005f, cab.WallLength(wall, 0.3f) * 0.85f, 0.07f);
        }

        foreach (float z in (float[])[-0.36f, -0.18f, 0.14f, 0.34f])
            Axle(z, Finish.Rubber, radius: 0.075f, 0.13f, 0.205f);
    }

    /// <summary>
    /// The pivot's height of 0.23 is the hull's top, 0.1 + 0.13, so the two have to change
    /// together.
    /// </summary>
    void Turret(float reach, float radius, float elevation, float[] barrels, bool hasRadar = false) =>
        mesh.Turning(UnitBuilder.Turret, new(0, 0.23f, -0.08f), Vector3.UnitY, idleSpeed: 0, fullSpeed: 0, turret =>
        {
            turret.Block(_Drab, new Prism(Vector3.Zero, new(0.34f, 0.14f, 0.44f), 0.09f, 0.03f, 0.04f, 0.06f));
            turret.Box(_Drab.Shade(1.2f), new(0, 0.025f, -0.245f), new(0.26f, 0.075f, 0.07f));
            turret.BothSides(() =>
            {
                turret.Post(_Paint.Dark, new(0.085f, 0.14f, -0.01f), 0.014f, 0.038f);
                turret.Rod(Finish.Steel, new(0.1f, 0.13f, -0.17f), new(0.12f, 0.42f, -0.22f), 0.0025f);
            });
            if (hasRadar)
                Radars.Dome(turret, _Paint, new(0, 0.14f, -0.1f), 0.07f);
            foreach (float x in barrels)
            {
                // A negative pitch raises the barrel, as in WeaponModel.Aim. The frame ends with
                // each pass, so the next barrel starts from the turret's axes again.
                using var raised = turret.At(new(x, 0.07f, 0.08f), pitch: -elevation);
                turret.Tube(_Paint.Plain, Vector3.Zero, Vector3.UnitZ * reach * 0.35f, radius * 2);
                turret.Tube(Finish.Steel, Vector3.Zero, Vector3.UnitZ * reach, radius);
            }
        });

    void Rocket()
    {
        mesh.Block(_Drab, new Prism(new(0, 0.18f, -0.2f), new(0.26f, 0.14f, 0.4f), Front: 0.1f));
        // The pivot is near the rocket's tail, so tilting lifts the nose. The rocket's middle lies
        // 0.28 ahead of it, which takes the nose to about z = 0.3, above the cab's roof at 0.37.
        mesh.Turning(UnitBuilder.Launcher, new(0, 0.32f, -0.38f), Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, rail =>
        {
            using var laid = rail.At(new(0, 0.12f, 0.28f), pitch: -6);
            rail.Box(_Paint.Dark, new(0, -0.085f, -0.05f), new(0.08f, 0.035f, 0.66f));
            Ordnance.Body(rail, _Paint.Light, Finish.Red, 0.8f, 0.055f, nose: 0.22f, fin: 0.12f);
        });
    }

    /// <summary>
    /// The roof is at 0.18 + 0.24 = 0.42, the height at which Build sets the jib, the mast and the
    /// dome.
    /// </summary>
    void Shelter()
    {
        mesh.Block(_Drab, new Prism(new(0, 0.18f, -0.13f), new(0.4f, 0.24f, 0.68f), Cut: 0.015f));
        mesh.BothSides(() => mesh.Box(_Paint.Accent, new(0.2f, 0.27f, -0.13f), new(0.008f, 0.06f, 0.5f)));
    }
}
