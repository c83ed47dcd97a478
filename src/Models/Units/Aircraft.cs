/*
 * Adds an aeroplane, drone or helicopter to a MeshBuilder that the caller passes in. Build opens a
 * scope scaled by the length, and inside it Add picks the method for the form and then adds the
 * wheels. In flight, tail planes, rotors and most wheels go to mesh.Turning with a callback that
 * draws them as parts of their own; when parked, the same code draws them straight into the body.
 * Nozzle and WingTip repeat places from the form methods in metres and have to follow them. Blades
 * and rotor discs are built separately, from the Rotors of a short-lived instance.
 */
using Zeph.Models.Weapons;

namespace Zeph.Models.Units;

/// <summary>Builds aeroplanes, drones and helicopters around the middle of their body. Sizes here are shares of their length.</summary>
sealed class Aircraft(MeshBuilder mesh, UnitShape shape, bool isParked)
{
    /// <summary>
    /// The height of the origin above the ground as a share of the length. Wheels puts the bottom
    /// of the tyres this far down, so an aircraft of 20 m stands with its middle at 2.3 m.
    /// </summary>
    const float Clearance = 0.115f;

    readonly PaintScheme _Paint = PaintScheme.Of(shape.Livery);
    /// <summary>
    /// Half the width as a share of the length, and so the x of a wing tip in the scaled space: 10
    /// m wide and 16 m long gives 0.3125.
    /// </summary>
    readonly float _Span = shape.Width / shape.Length / 2;

    static Vector3 Up => Vector3.UnitY;
    static Vector3 Ahead => Vector3.UnitZ;

    Finish Skin => _Paint.Plain.As(Surface.Skin).Shade(shape.Form is UnitForm.StealthFighter or UnitForm.StealthBomber ? 0.85f : 1.2f);

    /// <summary>
    /// The upright rotor must come first, because BladesOf and BuildBlade read index 0. The two
    /// rotors of a transport turn opposite ways but have the same radius and blades, so one blade
    /// serves both.
    /// </summary>
    RotorPlan[] Rotors => shape.Form == UnitForm.TransportHelicopter
        ? [new(new(0, 0.135f, 0.26f), Up, _Span * 0.72f, 3), new(new(0, 0.19f, -0.33f), -Up, _Span * 0.72f, 3)]
        : [new(new(0, 0.14f, 0.05f), Up, _Span * 0.92f, 4), new(new(0.018f, 0.15f, -0.57f), Vector3.UnitX, 0.085f, 4)];

    /// <summary>How high the middle of an aircraft is when it stands on its wheels.</summary>
    public static float GroundClearance(UnitShape shape) => Clearance * shape.Length;

    /// <summary>In metres: where the jet of the right engine comes out; null for propeller aircraft.</summary>
    public static Vector3? Nozzle(UnitShape shape) => shape.Length * shape.Form switch
    {
        UnitForm.Fighter or UnitForm.StealthFighter => new Vector3(0.032f, 0, -0.49f),
        UnitForm.Bomber => new Vector3(0.18f * shape.Width / shape.Length, -0.008f, -0.08f),
        UnitForm.StealthBomber => new Vector3(0.15f, 0.025f, -0.17f),
        _ => (Vector3?)null,
    };

    /// <summary>In metres: the trailing corner of the right wing.</summary>
    public static Vector3 WingTip(UnitShape shape) => new(shape.Width / 2, 0, shape.Length * shape.Form switch
    {
        UnitForm.StealthBomber => -0.38f,
        UnitForm.Bomber => -0.18f,
        UnitForm.Drone => -0.12f,
        _ => -0.26f,
    });

    /// <summary>A parked aircraft has its wheels down and no turning parts.</summary>
    public static void Build(MeshBuilder mesh, UnitShape shape, bool isParked)
    {
        // Stays open until the method returns, so whatever Add draws is scaled from shares to
        // metres.
        using var scaled = mesh.At(Vector3.Zero, scale: shape.Length);
        new Aircraft(mesh, shape, isParked).Add();
    }

    /// <summary>The blades on each upright rotor of a helicopter.</summary>
    public static int BladesOf(UnitShape shape) => new Aircraft(new MeshBuilder(), shape, isParked: false).Rotors[0].Blades;

    /// <summary>One blade of an upright rotor, from its hub ahead.</summary>
    public static void BuildBlade(MeshBuilder mesh, UnitShape shape)
    {
        using var scaled = mesh.At(Vector3.Zero, scale: shape.Length);
        Blade(mesh, new Aircraft(mesh, shape, isParked: false).Rotors[0].Radius);
    }

    /// <summary>The blurred discs of a helicopter's rotors at speed, to be drawn almost transparent.</summary>
    public static void BuildRotorDiscs(MeshBuilder mesh, UnitShape shape)
    {
        const int Sides = 28;
        using var scaled = mesh.At(Vector3.Zero, scale: shape.Length);
        foreach (var (hub, axis, radius, _) in new Aircraft(mesh, shape, isParked: false).Rotors)
        {
            mesh.Disc(Finish.Soot, hub, axis, radius, Sides);
            mesh.Disc(Finish.Soot, hub, -axis, radius, Sides);
        }
    }

    void Add()
    {
        Action build = shape.Form switch
        {
            UnitForm.Helicopter => Helicopter,
            UnitForm.TransportHelicopter => Transport,
            UnitForm.Bomber => Bomber,
            UnitForm.StealthBomber => FlyingWing,
            UnitForm.Drone => Drone,
            _ => Fighter,
        };
        build();
        // Helicopters keep their wheels down. On other aircraft in flight the wheels are a named
        // part with both speeds 0, so it has no turning of its own. Its pivot is the origin, which
        // lets Wheels use the same coordinates either way.
        if (isParked || shape.Form is UnitForm.Helicopter or UnitForm.TransportHelicopter)
            Wheels(mesh);
        else
            mesh.Turning("Gear", Vector3.Zero, Up, idleSpeed: 0, fullSpeed: 0, Wheels);
    }

    void Fighter()
    {
        bool isStealthy = shape.Form == UnitForm.StealthFighter;
        Body(Skin, isStealthy ? 1.5f : 2.4f, (0.5f, 0.002f, 0.002f, -0.01f), (0.42f, 0.024f, 0.022f, -0.005f), (0.28f, 0.042f, 0.04f, 0),
            (0.1f, isStealthy ? 0.11f : 0.075f, 0.048f, 0), (-0.25f, isStealthy ? 0.12f : 0.085f, 0.042f, 0), (-0.44f, 0.068f, 0.03f, 0));
        Canopy(0.26f, 0.12f, 0.028f, 0.034f);
        TailPlanes(new(0.05f, 0, -0.3f), 0.17f, new(_Span * 0.58f, 0, -0.44f), 0.06f);
        if (!isParked)
            mesh.Turning(UnitBuilder.AirBrake, new(0, 0.044f, 0.04f), Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, AirBrake);
        mesh.BothSides(() =>
        {
            // A foil is given by its front corner and chord at either end, so the trailing corner
            // of this wing lies at -0.18 - 0.09 = -0.27, or at -0.24 for the stealthy one. WingTip
            // uses -0.26 for both.
            mesh.Foil(Skin, new(0.04f, 0.008f, 0.15f), 0.44f, new(_Span, 0, isStealthy ? -0.15f : -0.18f), 0.09f, 0.024f);
            Vector3 root = new(0.05f, 0.02f, -0.22f), tip = new(isStealthy ? 0.13f : 0.09f, 0.165f, -0.38f);
            // The fin is cut at three quarters of its height to paint the top. Both pieces use
            // this point and a chord of 0.1, which is what 0.19 narrowing to 0.07 gives there, so
            // the edges run on unbroken.
            Vector3 band = Vector3.Lerp(root, tip, 0.75f);
            mesh.Foil(Skin, root, 0.19f, band, 0.1f, 0.012f);
            mesh.Foil(_Paint.Accent, band, 0.1f, tip, 0.07f, 0.007f);
            // The rear end of this tube is the place that Nozzle gives for both fighters.
            mesh.Tube(Finish.Steel, new(0.032f, 0, -0.42f), new(0.032f, 0, -0.49f), 0.03f, 0.023f);
            // Whatever follows in this block falls into the detail scope, so a main shape has to
            // be added before this line.
            using var detail = mesh.Detail();
            mesh.Box(Finish.Soot, new(0.058f, -0.04f, 0.14f), new(0.035f, 0.04f, 0.05f));
            if (!isStealthy)
                WingMissile(new(_Span * 0.62f, -0.025f, -0.1f), 0.22f);
        });
    }

    void Bomber()
    {
        Body(Skin, 2.2f, (0.5f, 0.003f, 0.003f, -0.012f), (0.45f, 0.034f, 0.032f, -0.006f), (0.32f, 0.058f, 0.058f, 0),
            (-0.12f, 0.058f, 0.058f, 0), (-0.38f, 0.03f, 0.032f, 0.02f), (-0.5f, 0.004f, 0.008f, 0.03f));
        Canopy(0.34f, 0.09f, 0.04f, 0.042f);
        mesh.Foil(Skin, new(0, 0.03f, -0.26f), 0.2f, new(0, 0.2f, -0.41f), 0.09f, 0.016f);
        mesh.BothSides(() =>
        {
            mesh.Foil(Skin, new(0, 0.035f, 0.17f), 0.28f, new(_Span, 0.02f, -0.1f), 0.08f, 0.034f);
            mesh.Foil(_Paint.Accent, new(0, 0.195f, -0.4f), 0.1f, new(0.17f, 0.2f, -0.47f), 0.05f, 0.01f);
            // _Span * 0.36 equals the 0.18 * Width / Length in Nozzle, and the engine's rear end
            // at 0.02 - 0.1 = -0.08 is the z there. Move one and the other must follow.
            var engine = new Vector3(_Span * 0.36f, -0.008f, 0.02f);
            mesh.Lathe(Skin.Shade(1.2f), engine, Ahead, 10, new(-0.1f, 0.022f), new(0, 0.036f), new(0.13f, 0.033f));
            mesh.Disc(Finish.Soot, engine + Ahead * 0.125f, Ahead, 0.033f, 10);
            mesh.Disc(Finish.Soot, engine - Ahead * 0.1f, -Ahead, 0.022f, 10);
            WingMissile(new(_Span * 0.62f, -0.005f, -0.06f), 0.18f);
        });
    }

    void FlyingWing()
    {
        Body(Skin, 1.8f, (0.5f, 0.002f, 0.002f, 0), (0.32f, 0.08f, 0.05f, 0.01f), (0.05f, 0.13f, 0.06f, 0.01f), (-0.42f, 0.01f, 0.004f, 0));
        Canopy(0.32f, 0.07f, 0.045f, 0.04f);
        mesh.BothSides(() =>
        {
            Vector3 nose = Ahead * 0.5f, tip = new(_Span, 0, -0.26f), kink = Vector3.Lerp(nose, tip, 0.45f);
            mesh.Foil(Skin, nose, 0.92f, kink, 0.32f, 0.07f);
            mesh.Foil(Skin, kink, 0.32f, tip, 0.12f, 0.028f);
            // The housing is 0.3 long around z = -0.02, so it ends at -0.17, where Nozzle places
            // the jet.
            mesh.Block(Skin, new Prism(new(0.15f, 0.01f, -0.02f), new(0.1f, 0.04f, 0.3f), 0.02f, 0.14f, 0.015f));
            mesh.Panel(Finish.Soot, new(0.15f, 0.034f, 0.125f), 0.06f, 0.018f);
        });
    }

    void Drone()
    {
        Body(Skin, 2, (0.5f, 0.003f, 0.003f, 0), (0.44f, 0.04f, 0.04f, 0.005f), (0.3f, 0.06f, 0.065f, 0.012f),
            (0, 0.052f, 0.048f, 0), (-0.44f, 0.02f, 0.02f, 0));
        mesh.Ball(Finish.Glass, new(0, -0.05f, 0.36f), 0.035f, 8);
        mesh.BothSides(() =>
        {
            mesh.Foil(Skin, new(0, 0.01f, 0.12f), 0.24f, new(_Span, 0.02f, -0.02f), 0.1f, 0.026f);
            mesh.Foil(_Paint.Accent, new(0, 0, -0.28f), 0.14f, new(0.17f, 0.15f, -0.38f), 0.07f, 0.012f);
        });
        mesh.Turning("Propeller", -Ahead * 0.46f, Ahead, 1900, 1900, part => part.Propeller(Finish.Steel, 0.13f, 3, 0.2f));
    }

    void Helicopter()
    {
        Body(Skin, 2.8f, (0.4f, 0.004f, 0.004f, -0.03f), (0.36f, 0.045f, 0.038f, -0.025f), (0.24f, 0.075f, 0.072f, 0),
            (-0.02f, 0.08f, 0.078f, 0.003f), (-0.16f, 0.034f, 0.04f, 0.03f), (-0.56f, 0.011f, 0.016f, 0.05f));
        // This body is partly sunk into the hull, and the window is what stands out of it: at z =
        // 0.33 the glass reaches up to 0.042 and the hull to about 0.028.
        Body(Finish.Glass, 2.6f, (0.365f, 0.02f, 0.01f, 0), (0.33f, 0.054f, 0.036f, 0.006f), (0.25f, 0.075f, 0.048f, 0.024f),
            (0.22f, 0.06f, 0.04f, 0.024f));
        mesh.Block(Skin, new Prism(new(0, 0.06f, 0.04f), new(0.11f, 0.055f, 0.32f), 0.06f, 0.08f, 0.02f, 0.025f));
        mesh.Foil(_Paint.Accent, new(0, 0.04f, -0.49f), 0.08f, new(0, 0.18f, -0.56f), 0.05f, 0.014f);
        mesh.BothSides(() =>
        {
            mesh.Foil(Skin, new(0, 0.05f, -0.45f), 0.06f, new(0.11f, 0.05f, -0.46f), 0.045f, 0.009f);
            mesh.Foil(Skin, new(0.05f, -0.01f, 0.08f), 0.08f, new(0.16f, -0.02f, 0.07f), 0.06f, 0.014f);
            mesh.Tube(Finish.Steel, new(0.04f, 0.088f, -0.04f), new(0.062f, 0.088f, -0.11f), 0.017f);
            using var detail = mesh.Detail();
            mesh.Box(Finish.Glass, new(0.077f, 0.005f, 0.13f), new(0.006f, 0.036f, 0.07f));
            WingMissile(new(0.14f, -0.042f, 0.05f), 0.18f);
        });
        Array.ForEach(Rotors, Rotor);
    }

    void Transport()
    {
        Body(Skin, 3.5f, (0.42f, 0.004f, 0.004f, -0.03f), (0.39f, 0.05f, 0.04f, -0.022f), (0.3f, 0.072f, 0.072f, 0),
            (-0.26f, 0.072f, 0.072f, 0), (-0.42f, 0.045f, 0.025f, 0.045f));
        Body(Finish.Glass, 3, (0.39f, 0.03f, 0.01f, 0.008f), (0.36f, 0.06f, 0.034f, 0.014f), (0.305f, 0.073f, 0.04f, 0.028f),
            (0.29f, 0.06f, 0.03f, 0.028f));
        mesh.Block(Skin, new Prism(new(0, 0.06f, 0.24f), new(0.08f, 0.05f, 0.18f), 0.03f, 0.06f, 0.015f));
        mesh.Block(_Paint.Accent, new Prism(new(0, 0.05f, -0.31f), new(0.07f, 0.115f, 0.22f), 0.07f, 0.01f, 0.015f));
        mesh.BothSides(() =>
        {
            mesh.Lathe(Skin, new(0.068f, -0.04f, 0), Ahead, 8, new(-0.24f, 0), new(-0.18f, 0.032f), new(0.16f, 0.032f), new(0.22f, 0));
            mesh.Tube(Finish.Steel, new(0.06f, 0.088f, -0.2f), new(0.06f, 0.088f, -0.33f), 0.023f);
            // Five windows from z = 0.2 to -0.14. They sit at x = 0.074 because the hull reaches
            // 0.072 to either side and would hide them if they were further in.
            for (int i = 0; i < 5; i++)
                mesh.Disc(Finish.Glass, new(0.074f, 0.018f, 0.2f - i * 0.085f), Vector3.UnitX, 0.014f);
        });
        Array.ForEach(Rotors, Rotor);
    }

    /// <summary>A closed body through sections given from nose to tail.</summary>
    void Body(Finish finish, float squareness, params (float Z, float HalfWidth, float HalfHeight, float Y)[] sections)
    {
        var rows = Array.ConvertAll(sections, cut =>
            Solids.Oval(new Vector3(0, cut.Y, cut.Z), cut.HalfWidth, cut.HalfHeight, 12, squareness));
        mesh.Loft(finish, rows);
        // Closes the last section, facing backwards, which is why sections must run from nose to
        // tail and there must be at least one. The first section gets no face.
        mesh.Face(finish, -Ahead, rows[^1]);
    }

    void Canopy(float z, float halfLength, float halfWidth, float y) => Body(Finish.Glass, 2,
        (z + halfLength, 0.003f, 0.003f, y - 0.012f), (z + halfLength * 0.3f, halfWidth, 0.028f, y),
        (z - halfLength * 0.3f, halfWidth, 0.028f, y + 0.004f), (z - halfLength, 0.004f, 0.004f, y + 0.008f));

    void WingMissile(Vector3 place, float length)
    {
        using var hung = mesh.At(place);
        Ordnance.Body(mesh, Finish.White, Finish.Steel, length, length * 0.06f, nose: 0.18f, fin: length * 0.14f);
    }

    void Rotor(RotorPlan plan)
    {
        var (hub, axis, radius, blades) = plan;
        // Abs makes the shaft run from 0.04 below the hub to just above it even when the axis
        // points down, as it does for the rear rotor of a transport.
        mesh.Tube(Finish.Steel, hub - Vector3.Abs(axis) * 0.04f, hub + Vector3.Abs(axis) * 0.008f, 0.011f, sides: 6);
        if (isParked)
        {
            using var fixedAt = mesh.At(hub);
            Blades(mesh);
        }
        else
            mesh.Turning(axis.X == 0 ? UnitBuilder.MainRotor : "TailRotor", hub, axis, idleSpeed: 0, UnitBuilder.FullRotorSpeed, Blades);

        void Blades(MeshBuilder part)
        {
            // Sets the plane of the blades upright for a tail rotor, whose axis is x, and does
            // nothing for Up or -Up. It has to enclose the yaw below, so that the blades are
            // spread within that plane.
            using var upright = part.At(Vector3.Zero, roll: axis.X * 90);
            for (int i = 0; i < blades; i++)
            {
                using var turned = part.At(Vector3.Zero, yaw: 30 + i * 360f / blades);
                Blade(part, radius);
            }
        }
    }

    static void Blade(MeshBuilder part, float radius) =>
        part.Box(Finish.Steel.Shade(0.6f), Ahead * radius / 2, new Vector3(0.012f + radius * 0.03f, 0.004f, radius));

    /// <summary>In flight an airplane pitches and rolls by turning both tail planes as a whole.</summary>
    void TailPlanes(Vector3 root, float rootChord, Vector3 tip, float tipChord)
    {
        var pivot = new Vector3(0, root.Y, root.Z - rootChord / 2);
        foreach (var (name, side) in ((string, Vector3)[])[("RightElevon", Vector3.One), ("LeftElevon", new(-1, 1, 1))])
        {
            // A turning part is drawn around its pivot, here the middle of the root chord, so the
            // pivot is taken off the corners. In the body nothing is taken off, and both ways put
            // the plane in the same place.
            if (isParked)
                Plane(mesh, Vector3.Zero);
            else
                mesh.Turning(name, pivot, Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, part => Plane(part, pivot));

            void Plane(MeshBuilder part, Vector3 origin) =>
                part.Foil(Skin, root * side - origin, rootChord, tip * side - origin, tipChord, 0.012f);
        }
    }

    /// <summary>A flap whose lower side is bright, so that a wingman sees when it is raised.</summary>
    void AirBrake(MeshBuilder part)
    {
        var size = new Vector3(0.075f, 0.004f, 0.15f);
        // Both plates reach back from the hinge at z = 0. The skin spans y = 0.001 to 0.005 and
        // the accent -0.003 to 0.001, so they touch without overlapping.
        part.Box(Skin, new(0, 0.003f, -size.Z / 2), size);
        part.Box(_Paint.Accent, new(0, -0.001f, -size.Z / 2), size);
    }

    /// <summary>A drone is small, and with legs in the usual proportions it would seem to float.</summary>
    void Wheels(MeshBuilder part)
    {
        float legRadius = shape.Form == UnitForm.Drone ? 0.014f : 0.006f;
        using var detail = part.Detail();
        foreach (var foot in (Vector2[])[new(0, 0.26f), new(0.08f, -0.06f), new(-0.08f, -0.06f)])
        {
            // The tyre has a radius of 0.02, so with the axle at this height its lowest point is
            // at -Clearance.
            var axle = foot.AtHeight(0.02f - Clearance);
            part.Rod(Finish.Steel, axle, axle with { X = axle.X * 0.6f, Y = 0 }, legRadius);
            part.Tube(Finish.Rubber, axle - Vector3.UnitX * 0.01f, axle + Vector3.UnitX * 0.01f, 0.02f);
        }
    }

    /// <summary>
    /// Places and sizes are shares of the length. It is taken apart by position, so swapping Hub
    /// and Axis would still compile but mix them up.
    /// </summary>
    readonly record struct RotorPlan(Vector3 Hub, Vector3 Axis, float Radius, int Blades);
}
