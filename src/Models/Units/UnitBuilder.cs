using Zeph.Models.Ships;

namespace Zeph.Models.Units;

/// <summary>
/// Builds the small units. Boats float at y = 0, vehicles stand on it, and for aircraft it runs through the middle of the body.
/// </summary>
public static class UnitBuilder
{
    /// <summary>The parts of a landing vehicle that can be swung.</summary>
    public const string Turret = "Turret", Launcher = "Launcher";

    /// <summary>The belt on either side of a tracked vehicle, and the wheels in it.</summary>
    public const string Belt = "Belt", BeltWheel = "BeltWheel";

    /// <summary>How many links a belt has.</summary>
    public const int BeltLinks = 28;

    /// <summary>The length of a link as a share of the vehicle's.</summary>
    public const float BeltLink = 0.072f;

    /// <summary>The upright rotors of a helicopter, and the air brake on a fighter's back.</summary>
    public const string MainRotor = "MainRotor", AirBrake = "AirBrake";

    /// <summary>Degrees a second.</summary>
    public const float FullRotorSpeed = 1150;

    /// <summary>The speed, in metres a second, at which a landing vehicle's wheels roll at full throttle.</summary>
    public const float FullRollingSpeed = 10;

    public static Geometry Build(UnitShape shape)
    {
        if (shape.IsEscort)
            return Shipyard.Build(EscortShape.Of(shape));
        var mesh = new MeshBuilder();
        if (shape.IsAircraft)
            Aircraft.Build(mesh, shape, isParked: false);
        else if (shape.Form == UnitForm.LandingCraft)
            LandingCraft(mesh, shape);
        else
            new Vehicles(mesh, shape).Build();
        return mesh.Build();
    }

    public static Geometry RotorDiscs(UnitShape helicopter)
    {
        var mesh = new MeshBuilder();
        Aircraft.BuildRotorDiscs(mesh, helicopter);
        return mesh.Build();
    }

    /// <inheritdoc cref="Aircraft.BuildBlade"/>
    public static Geometry RotorBlade(UnitShape helicopter)
    {
        var mesh = new MeshBuilder();
        Aircraft.BuildBlade(mesh, helicopter);
        return mesh.Build();
    }

    /// <inheritdoc cref="Aircraft.BladesOf"/>
    public static int BladesOf(UnitShape helicopter) => Aircraft.BladesOf(helicopter);

    /// <summary>Four legs of wire that hang one metre down from a hook at the origin.</summary>
    public static Geometry Sling()
    {
        var mesh = new MeshBuilder();
        var ring = -Vector3.UnitY * 0.45f;
        mesh.Rod(Finish.Steel, Vector3.Zero, ring, 0.014f);
        foreach (var corner in Vectors.SquareCorners)
            mesh.Rod(Finish.Steel, ring, (corner * new Vector2(0.28f, 0.55f)).AtHeight(-1.05f), 0.01f);
        return mesh.Build();
    }

    /// <summary>How high an aircraft's origin is when it stands on a deck.</summary>
    public static float GroundClearance(UnitShape aircraft) => Aircraft.GroundClearance(aircraft);

    /// <summary>Where the jets of an airplane come out.</summary>
    public static Vector3[] Nozzles(UnitShape airplane) => Aircraft.Nozzle(airplane) is { } right ? [right, right.WithX(-right.X)] : [];

    /// <summary>The trailing corner of an airplane's right wing.</summary>
    public static Vector3 WingTip(UnitShape airplane) => Aircraft.WingTip(airplane);

    static void LandingCraft(MeshBuilder mesh, UnitShape shape)
    {
        var paint = PaintScheme.Of(shape.Livery);
        float half = shape.Width / shape.Length / 2;
        using var scaled = mesh.At(Vector3.Zero, scale: shape.Length);
        mesh.Block(paint.Wall, new Prism(new(0, -0.06f, -0.04f), new(2 * half, 0.11f, 0.86f), Front: -0.06f, Cut: 0.01f), paint.Deck);
        mesh.BothSides(() =>
        {
            mesh.Block(paint.Wall, new Prism(new(half - 0.02f, 0.05f, -0.01f), new(0.04f, 0.08f, 0.9f), Cut: 0.005f), paint.Light);
            for (int i = 0; i < 4; i++)
                mesh.Tube(Finish.Rubber, new(half, 0.07f, i * 0.2f - 0.32f), new(half + 0.014f, 0.07f, i * 0.2f - 0.32f), 0.028f);
        });
        var cabin = new Prism(new(0, 0.05f, -0.37f), new(half * 1.2f, 0.19f, 0.16f), 0.02f, 0, 0.01f, 0.015f);
        mesh.Block(paint.Wall, cabin);
        mesh.Facets(Finish.Glass, cabin.Plan(0.17f, 0.004f), cabin.Plan(0.205f, 0.004f));
        mesh.Rod(paint.Light, cabin.Top, cabin.Top + Vector3.UnitY * 0.2f, 0.004f);
        using var raised = mesh.At(new(0, 0.03f, 0.41f), pitch: 28);
        mesh.Turning(ModelView.Ramp, Vector3.Zero, Vector3.UnitX, idleSpeed: 0, fullSpeed: 0,
            ramp => ramp.Box(paint.Slats, Vector3.Zero, new(2 * half - 0.04f, 0.2f, 0.02f)));
    }
}
