namespace Zeph.Models.Building;

/// <summary>Collects triangles in a frame that can be moved and mirrored. The shapes themselves are in <see cref="Solids"/>.</summary>
public sealed class MeshBuilder
{
    readonly List<Corner> _Corners = [];
    readonly List<int> _Main = [], _Detail = [], _Railings = [];
    readonly List<TurningPart> _TurningParts = [];
    Matrix4x4 _Frame = Matrix4x4.Identity;
    bool _InDetail;
    float? _Root;

    /// <summary>Restores the present settings when disposed.</summary>
    Scope Present => new(this, _Frame, _InDetail, _Root);

    /// <summary>Until disposed, builds at a place, turned by degrees; a positive pitch lowers the nose.</summary>
    public Scope At(Vector3 place, float yaw = 0, float pitch = 0, float roll = 0, float scale = 1) => In(
        Matrix4x4.CreateScale(scale)
        * Matrix4x4.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), float.DegreesToRadians(roll))
        * Matrix4x4.CreateTranslation(place));

    public Scope In(Matrix4x4 frame)
    {
        var scope = Present;
        _Frame = frame * _Frame;
        return scope;
    }

    /// <summary>Until disposed, builds details that are left out far away, in reflections and in shadows.</summary>
    public Scope Detail()
    {
        var scope = Present;
        _InDetail = true;
        return scope;
    }

    /// <summary>Until disposed, builds things that sway in the wind: each corner stores its height above the frame's origin.</summary>
    public Scope Swaying()
    {
        var scope = Present;
        _Root = _Frame.Translation.Y;
        return scope;
    }

    /// <summary>Builds to starboard, then the same mirrored to port.</summary>
    public void BothSides(Action build)
    {
        build();
        using (In(Matrix4x4.CreateScale(-1, 1, 1)))
            build();
    }

    /// <summary>Builds a part that turns, around its pivot as the origin.</summary>
    public void Turning(string name, Vector3 pivot, Vector3 axis, float idleSpeed, float fullSpeed, Action<MeshBuilder> build)
    {
        var part = new MeshBuilder { _Frame = _Frame with { Translation = Vector3.Zero } };
        build(part);
        var turnedAxis = Vector3.Normalize(Vector3.TransformNormal(axis, _Frame));
        _TurningParts.Add(new TurningPart(name, part.Build(), Vector3.Transform(pivot, _Frame), turnedAxis, idleSpeed, fullSpeed));
    }

    public int Add(Vector3 position, Vector3 normal, Finish finish, float rise = 0)
    {
        var turned = Vector3.TransformNormal(normal, _Frame);
        turned = turned.LengthSquared() > 1e-24f ? Vector3.Normalize(turned) : Vector3.UnitY;
        var place = Vector3.Transform(position, _Frame);
        _Corners.Add(new Corner(place, turned, finish, _Root is { } root ? MathF.Max(0, place.Y - root) : rise));
        return _Corners.Count - 1;
    }

    /// <summary>Joins three corners, wound so that the front is where their normals point. Triangles without area are dropped.</summary>
    public void Triangle(int a, int b, int c)
    {
        Corner first = _Corners[a], second = _Corners[b], third = _Corners[c];
        var front = Vector3.Cross(second.Position - first.Position, third.Position - first.Position);
        if (front.LengthSquared() < 1e-14f)
            return;
        bool flip = Vector3.Dot(front, first.Normal + second.Normal + third.Normal) < 0;
        var indices = IndicesFor(first.Finish.Surface);
        indices.Add(a);
        indices.Add(flip ? c : b);
        indices.Add(flip ? b : c);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    public Geometry Build() => new([.. _Corners], [.. _Main], [.. _Detail], [.. _Railings], [.. _TurningParts]);

    List<int> IndicesFor(Surface surface)
    {
        if (surface == Surface.Railing)
            return _Railings;
        return _InDetail ? _Detail : _Main;
    }

    /// <summary>Puts the builder's frame, level of detail and root back when disposed.</summary>
    public readonly struct Scope(MeshBuilder builder, Matrix4x4 frame, bool inDetail, float? root) : IDisposable
    {
        public void Dispose() => (builder._Frame, builder._InDetail, builder._Root) = (frame, inDetail, root);
    }
}
