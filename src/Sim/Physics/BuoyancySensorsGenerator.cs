namespace Zeph.Physics;

/// <summary>Lays a ring of sensors on a hull: the first at the bow, the others on round by starboard.</summary>
public sealed class BuoyancySensorsGenerator
{
    const int Halvings = 14;

    /// <summary>The hull lies along z with its middle at 0.</summary>
    public required float Length;

    /// <summary>Half the hull's width at a z; 0 beyond its ends.</summary>
    public required Func<float, float> HalfWidth;

    /// <summary>The height of the ring on the hull.</summary>
    public float Level;

    /// <summary>Sensors for each metre of the circle around the hull.</summary>
    public float Density = 0.5f;

    /// <summary>The share of the length along which the sensors are aimed at the keel line; at 0 they crowd amidships.</summary>
    public float CenterSpread = 0.5f;

    public float WidthScale = 1;
    public float Height = 1;
    public OceanSampleOptions OceanSampleOptions = OceanSampleOptions.All;

    /// <summary>Adds the sensors as children of the floating body.</summary>
    public void Bake(SceneObject body)
    {
        int count = Maths.CeilToInt(Density * (Length * MathF.PI * 0.25f)) * 4;
        for (int index = 0; index < count; index++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * index / count);
            var outside = new Vector2(sine, cosine) * (1.25f * Length);
            var onSpine = new Vector2(0, cosine * Length * CenterSpread / 2);
            if (!Contains(onSpine))
            {
                Log.Error("Failed to detect sensor position");
                continue;
            }

            var place = FindSkin(outside, onSpine);
            var sensor = new SceneObject("Sensor", body) { Transform = { LocalPosition = new(place.X * WidthScale, Level, place.Y) } };
            sensor.Add(new BuoyancySensorAuthoring { Height = Height, OceanSampleOptions = OceanSampleOptions });
        }
    }

    Vector2 FindSkin(Vector2 outside, Vector2 inside)
    {
        for (int step = 0; step < Halvings; step++)
        {
            var between = (outside + inside) / 2;
            if (Contains(between))
                inside = between;
            else
                outside = between;
        }

        return inside;
    }

    bool Contains(Vector2 place) => MathF.Abs(place.X) < HalfWidth(place.Y);
}
