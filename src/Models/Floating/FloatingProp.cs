using Old;
using Vantor.Bodies;
using Zeph.Models.Land;

namespace Zeph.Models.Floating;

public enum FloatForm { Buoy, LightBuoy, Floe, Iceberg, Raft }

/// <summary>
/// Something that floats at a place of a map, as the map's file lists it. Hulls push it aside; only an iceberg stands as firm as land.
/// </summary>
public sealed record FloatingProp(FloatForm Form, Vector2 Place, float Heading = 0, float Size = 1)
{
    /// <summary>In metres, about the width of two hulls. A chain longer than the water is deep lies on the bed.</summary>
    const float ChainLength = 6;

    /// <summary>
    /// Metres by which an iceberg of size 1 rises above the water, and the width of its peak as a share of that at the waterline.
    /// </summary>
    const float PeakHeight = 6, PeakShare = 0.25f;

    /// <summary>Width, height and length, of which half is under water, and tons. Small ships have ten.</summary>
    (Vector3 Size, float Mass) Body => Form switch
    {
        FloatForm.Floe => (new Vector3(3.4f, 0.6f, 3.4f) * Size, 2.5f * Size * Size),
        FloatForm.Iceberg => (new Vector3(8, 7, 8) * Size, float.PositiveInfinity),
        FloatForm.Raft => (new Vector3(2.6f, 0.6f, 5) * Size, 1.5f * Size * Size),
        _ => (new Vector3(0.8f, 0.8f, 0.8f) * Size, 0.4f * Size),
    };

    public float Draught => Body.Size.Y / 2;
    public float Radius => Body.Size.X / 2;

    public SceneObject Build(SceneObject parent, bool withBody)
    {
        var thing = new SceneObject(Form.ToString(), parent);
        thing.Transform.LocalPosition = Place.AtHeight(0);
        thing.Transform.LocalRotation = Rotations.Euler(0, Heading, 0);
        thing.Add(new ModelView { Source = () => new Model(new FloatWorks(this).Build()), IsScenery = true });
        var (size, mass) = Body;
        if (Form == FloatForm.Iceberg)
        {
            // Its foot is a point. A flat one would hold down a submarine that surfaces beneath it.
            if (withBody)
                AddCollider([Vectors.Up * -Draught, .. Rim(0), .. Rim(PeakHeight * Size, PeakShare)], new(LandObjects.GroundCategory));
            return thing;
        }

        if (!withBody)
        {
            thing.Add(new RidingHull { Length = size.Z, Beam = size.X, Place = new MapPlace(Place, Heading) });
            return thing;
        }

        AddCollider([.. Rim(-Draught), .. Rim(size.Y - Draught)], new(LandObjects.FloatingCategory, LandObjects.FloatingMeets));
        thing.Add(new BodyAuthoring { Mass = mass, AngularDamping = 0.6f, LinearDamping = 0.1f });
        foreach (var corner in Vectors.SquareCorners)
        {
            var sensor = new SceneObject("Sensor", thing);
            sensor.Transform.LocalPosition = (corner * size.XZ() * 0.4f).AtHeight(0);
            sensor.Add(new BuoyancySensor { Height = size.Y });
        }

        // The low centre of mass rights it, while roll from sideways drag would tip it over.
        var buoyancy = thing.Add(
            new BuoyancyController { Environment = new SeaBuoyancyEnvironment(), CenterOfMass = -size.Y * 0.3f, RollCoeff = 0 });
        thing.Add(new CalmFarOff { Buoyancy = buoyancy });
        thing.Add(new Mooring { Place = Place, Length = ChainLength });
        return thing;

        void AddCollider(Vector3[] corners, CollisionFilter filter) =>
            thing.Add(new ColliderAuthoring { Shape = ColliderShape.Hull(corners), Filter = filter, Friction = 0 });

        // Round and smooth; otherwise a bow would push the thing ahead instead of aside.
        IEnumerable<Vector3> Rim(float height, float share = 1)
        {
            const int Corners = 8;
            for (int i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Corners);
                yield return (new Vector2(cos, sin) * size.XZ() / 2 * share).AtHeight(height);
            }
        }
    }
}

/// <summary>Builds floating things around their waterline.</summary>
sealed class FloatWorks(FloatingProp thing)
{
    static readonly Finish _Snow = new(new Vector3(0.6f, 0.64f, 0.68f)), _Ice = new(new Vector3(0.26f, 0.43f, 0.5f));

    readonly MeshBuilder _Mesh = new();
    SeededRandom _Random = new((long)(thing.Place.X * 7 + thing.Place.Y));

    static Vector3 Up => Vector3.UnitY;

    public Geometry Build()
    {
        using (_Mesh.At(Vector3.Zero, scale: thing.Size))
        {
            switch (thing.Form)
            {
                case FloatForm.Floe: Ice(1.9f, 0.3f, 0.14f); break;
                case FloatForm.Iceberg: Iceberg(); break;
                case FloatForm.Raft: Raft(); break;
                default: Buoy(thing.Form == FloatForm.LightBuoy); break;
            }
        }

        return _Mesh.Build();
    }

    void Buoy(bool isLit)
    {
        var paint = isLit ? Finish.Yellow : Finish.Red;
        _Mesh.Lathe(paint, -Up * 0.45f, Up, 14, new(0, 0.2f), new(0.15f, 0.42f), new(0.62f, 0.44f), new(0.7f, 0.36f), new(0.72f, 0));
        for (int i = 0; i < 4; i++)
        {
            using var turned = _Mesh.At(Vector3.Zero, yaw: i * 90);
            _Mesh.Rod(Finish.Steel, new(0.24f, 0.25f, 0.24f), new(0.09f, 1.35f, 0.09f), 0.025f);
            _Mesh.Rod(Finish.Steel, new(0.18f, 0.7f, 0.18f), new(-0.18f, 0.7f, 0.18f), 0.015f);
        }

        if (isLit)
        {
            foreach (float y in (float[])[1.5f, 1.75f])
                _Mesh.Lathe(Finish.Soot, Up * y, Up, 10, new(0, 0.16f), new(0.22f, 0));
        }
        else
            _Mesh.Box(paint, Up * 1.5f, new(0.3f, 0.3f, 0.3f));
        _Mesh.Ball((isLit ? Finish.WarmLamp : Finish.RedLamp).Flashing, Up * 1.42f, 0.08f, 8);
    }

    /// <summary>A ragged plate with a bevelled edge of blue ice.</summary>
    void Ice(float radius, float top, float edge)
    {
        const int Sides = 11;
        Vector3[] bottom = new Vector3[Sides], rim = new Vector3[Sides], snow = new Vector3[Sides];
        for (int i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + _Random.Range(-0.3f, 0.3f)) * MathF.Tau / Sides);
            var way = new Vector3(cos, 0, sin) * radius * _Random.Range(0.72f, 1);
            bottom[i] = way * 0.86f - Up * top;
            rim[i] = way + Up * (top - edge);
            snow[i] = way * 0.93f + Up * top;
        }

        _Mesh.Facets(_Ice, bottom, rim);
        _Mesh.Facets(_Snow.Shade(0.85f), rim, snow);
        _Mesh.Face(_Snow, Up, snow);
        using var detail = _Mesh.Detail();
        for (int i = 0; i < 6; i++)
            Plants.Lump(_Mesh, ref _Random, _Snow, (_Random.InsideUnitCircle() * radius * 0.6f).AtHeight(top - 0.05f),
                _Random.Range(0.1f, 0.32f), 0.5f);
    }

    void Iceberg()
    {
        const int Rows = 12, Sides = 17;
        foreach (var (place, height, radius) in (ReadOnlySpan<(Vector2, float, float)>)
            [(new(-0.9f, 0.3f), 6.4f, 2.9f), (new(1.5f, -0.9f), 3.9f, 2.6f), (new(0.6f, 1.7f), 2.2f, 2.5f)])
        {
            var rings = new Vector3[Rows][];
            var lean = _Random.InsideUnitCircle() * 0.25f;
            for (int row = 0; row < Rows; row++)
            {
                float up = row / (Rows - 1f), reach = radius * (1 - up * up * 0.8f) * (row == Rows - 1 ? 0.5f : 1);
                rings[row] = new Vector3[Sides];
                for (int i = 0; i < Sides; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides + up * 0.5f);
                    float rough = 0.5f + 1.1f * Noise.Fractal(cos * 1.6f + place.X + 9, sin * 1.6f + up * 3.5f + 9, 3, 4);
                    var side = place + lean * up * height + new Vector2(cos, sin) * reach * rough;
                    rings[row][i] = side.AtHeight(float.Lerp(-1.5f, height, up));
                }
            }

            _Mesh.Facets(new Finish(Vector3.Lerp(_Ice.Color, _Snow.Color, 0.35f), Surface.Stone), rings);
            _Mesh.Face(_Snow, Up, rings[^1]);
        }
    }

    /// <summary>A target for gunnery: a frame of laths on drums.</summary>
    void Raft()
    {
        _Mesh.Box(Buildings.Timber, Up * 0.1f, new(2.5f, 0.12f, 4.8f));
        for (float z = -2; z <= 2; z += 1)
            _Mesh.BothSides(() => _Mesh.Tube(Finish.Orange, new(0.6f, -0.05f, z), new(1.25f, -0.05f, z), 0.2f));
        for (int i = 0; i < 12; i++)
            _Mesh.Box((i % 4 + i / 4) % 2 == 0 ? Finish.Red : Finish.White, new(0, 0.4f + i / 4 * 0.6f, (i % 4 - 1.5f) * 0.95f),
                new(0.06f, 0.6f, 0.95f));
        foreach (float z in (float[])[-1.9f, 0, 1.9f])
            _Mesh.Rod(Buildings.Timber, new(0, 0.1f, z), new(0, 2.5f, z), 0.05f);
    }
}
