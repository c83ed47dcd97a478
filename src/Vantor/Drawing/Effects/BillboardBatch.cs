using System.Runtime.InteropServices;

namespace Vantor.Drawing.Effects;

/// <summary>
/// The quads of one picture. Smoke covers and fire adds in the same draw. Sizes reach from the middle to the
/// edge, colours are linear, and quads out of sight are dropped here.
/// </summary>
public sealed class BillboardBatch
{
    const int SprayPictures = 4;
    const float GlowPicture = 8, ShardPictures = 9, Faintest = 0.004f;

    /// <summary>However a quad is turned, stretched or moved, it lies within this many of its sizes from its middle.</summary>
    const float Margin = 2.5f;

    readonly List<Quad> _Quads = [], _Sorted = [];
    readonly DepthOrder _Order = new();
    Frustum _Shown, _Asked;
    FireLights? _Fires;

    public Vector3 CameraPosition { get; private set; }
    public int Count => _Quads.Count;

    /// <summary>A ball of smoke or spray, lit by sun and sky.</summary>
    /// <param name="turn">In radians.</param>
    /// <param name="picture">Any number; it picks one of four outlines.</param>
    /// <param name="glow">How brightly fire burns inside it; about 10 for flames.</param>
    /// <param name="heat">From dull red at 0.3 to yellow at 1.2.</param>
    public void Puff(Vector3 position, float size, Vector3 color, float opacity, float turn, int picture, float glow = 0, float heat = 0)
    {
        if (opacity > Faintest)
            Add(new Quad(new(position, size), new(color, opacity), new(turn, picture & 3, glow, 0), new(0, 0, 0, heat)));
    }

    /// <summary>A puff stretched along a direction: a jet of water, vapour.</summary>
    public void Plume(Vector3 position, Vector3 direction, float length, float width, Vector3 color, float opacity, int picture)
    {
        if (opacity > Faintest)
            Add(new Quad(new(position, width), new(color, opacity), new(0, picture & 3, 0, length), new(Axis(direction), 0)));
    }

    /// <summary>Water in the air, torn into threads along its direction; under water a bubble, which ignores the length.</summary>
    public void Spray(Vector3 position, Vector3 direction, float length, float width, Vector3 color, float opacity, int picture)
    {
        if (opacity > Faintest)
            Add(new Quad(new(position, width), new(color, opacity), new(0, SprayPictures + (picture & 3), 0, length), new(Axis(direction), 0)));
    }

    /// <summary>A torn plate, lit on each of its faces.</summary>
    /// <param name="turn">In radians.</param>
    /// <param name="picture">Any number; it picks one of four axes to turn about.</param>
    public void Shard(Vector3 position, float size, Vector3 color, float opacity, float turn, int picture)
    {
        if (opacity > Faintest)
            Add(new Quad(new(position, size), new(color, opacity), new(turn, ShardPictures + (picture & 3), 0, 0), default));
    }

    /// <summary>Round light that adds to what is behind it. It is moved towards the camera, so that no hull cuts it.</summary>
    public void Glow(Vector3 position, float size, Vector3 color, float power)
    {
        if (power > Faintest)
            Add(new Quad(new(position, size), new(color, 1), new(0, GlowPicture, power, 0), default));
    }

    /// <summary>Light stretched along a direction: a tracer, a spark.</summary>
    public void Streak(Vector3 position, Vector3 direction, float length, float width, Vector3 color, float power)
    {
        if (power > Faintest)
            Add(new Quad(new(position, width), new(color, 1), new(0, GlowPicture, power, length), new(Axis(direction), 0)));
    }

    /// <summary>Whether a quad of this size could be seen: effects can check this before they compute the rest.</summary>
    public bool Shows(Vector3 position, float size) => _Asked.TouchesBall(position, Margin * size);

    internal void Begin(CameraView view, FireLights? fires)
    {
        CameraPosition = view.Position;
        _Shown = view.OpenFrustum;
        _Fires = fires;

        // A fire beyond the sea's surface still lights things on this side.
        _Asked = fires is null ? view.OpenFrustum : view.Frustum;
    }

    internal void Flush(CommandList commands, Material material)
    {
        CollectionsMarshal.SetCount(_Sorted, _Quads.Count);
        var sorted = CollectionsMarshal.AsSpan(_Sorted);
        _Order.Sort(CollectionsMarshal.AsSpan(_Quads), sorted);
        _Quads.Clear();
        commands.DrawInstanced<Quad>(Meshes.Quad, material, sorted);
    }

    static Vector3 Axis(Vector3 direction)
    {
        var axis = direction.Normalized();
        return axis == Vector3.Zero ? Vector3.UnitY : axis;
    }

    void Add(in Quad quad)
    {
        var position = quad.Place.AsVector3();
        float reach = Math.Max(quad.Place.W, quad.Look.W);
        if (quad.Look.Z > 0)
            _Fires?.Add(position, FireLights.Of(quad.Color.AsVector3(), quad.Color.W, quad.Look.Z, quad.Axis.W, quad.Place.W));
        if (!position.IsFinite() || !_Shown.TouchesBall(position, Margin * reach))
            return;
        _Quads.Add(quad);
        _Order.Add(Vector3.DistanceSquared(position, CameraPosition));
    }

    /// <summary>One instance, as Billboard.glsl reads it.</summary>
    readonly record struct Quad(Vector4 Place, Vector4 Color, Vector4 Look, Vector4 Axis);
}
