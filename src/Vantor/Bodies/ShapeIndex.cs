using Jitter2.Collision.Shapes;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>
/// What queries search: all bodies, sorted by what they meet. The solver's own tree mixes a few ships with every triangle of the
/// islands, and a query that wants only ships would pay for the land.
/// </summary>
internal sealed class ShapeIndex(World world, List<SolverBody> bodies)
{
    readonly List<Kind> _AllKinds = [];
    bool _IsCurrent;

    /// <summary>Changes whenever the bodies have moved.</summary>
    public int Revision { get; private set; }

    public List<Kind> Kinds
    {
        get
        {
            if (!_IsCurrent)
                Rebuild();
            return _AllKinds;
        }
    }

    /// <summary>The bodies have moved, and the next query sorts them anew.</summary>
    public void Forget()
    {
        _IsCurrent = false;
        Revision++;
    }

    /// <summary>Adds the shapes whose boxes touch this one.</summary>
    public void Gather(Vector3 low, Vector3 high, CollisionFilter filter, List<RigidBodyShape> found)
    {
        foreach (var kind in Kinds)
        {
            for (var block = 0; kind.Filter.Meets(filter) && block < kind.Boxes.Blocks; block++)
            {
                for (var met = kind.Boxes.Touching(block, low, high); met != 0; met &= met - 1)
                {
                    if (Living(kind, block, met) is not { } body)
                        continue;
                    if (body.Mesh is { } mesh)
                        mesh.Gather(low, high, found);
                    else
                        found.Add(body.Rigid.Shapes[0]);
                }
            }
        }
    }

    public void Cast(ref RayWalk ray, CollisionFilter filter)
    {
        foreach (var kind in Kinds)
        {
            for (var block = 0; kind.Filter.Meets(filter) && block < kind.Boxes.Blocks; block++)
            {
                for (var met = kind.Boxes.Crossed(block, ray.Line, ray.Share); met != 0; met &= met - 1)
                {
                    if (Living(kind, block, met) is not { } body)
                        continue;
                    if (body.Mesh is { } mesh)
                        mesh.Cast(ref ray);
                    else
                        ray.Try(body.Rigid.Shapes[0]);
                }
            }
        }
    }

    /// <summary>Null for a body whose entity has gone since the index was built.</summary>
    SolverBody? Living(Kind kind, int block, uint met) =>
        kind.Bodies[block * BoxBlocks.Lanes + BitOperations.TrailingZeroCount(met)] is var body && world.Has<BodyCollider>(body.Entity)
            ? body
            : null;

    void Rebuild()
    {
        _IsCurrent = true;
        foreach (var kind in _AllKinds)
            kind.Clear();
        foreach (var body in bodies)
        {
            if (body.Filter != default && body.Rigid.Shapes.Count > 0)
                KindOf(body.Filter).Add(body);
        }
    }

    Kind KindOf(CollisionFilter filter)
    {
        foreach (var kind in _AllKinds)
        {
            if (kind.Filter == filter)
                return kind;
        }

        _AllKinds.Add(new Kind(filter));
        return _AllKinds[^1];
    }

    public sealed record Kind(CollisionFilter Filter)
    {
        public List<SolverBody> Bodies { get; } = [];
        public BoxBlocks Boxes { get; } = new();

        public void Clear()
        {
            Bodies.Clear();
            Boxes.Clear();
        }

        public void Add(SolverBody body)
        {
            Bodies.Add(body);
            Boxes.Add(body.Mesh?.Bounds ?? body.Rigid.Shapes[0].WorldBoundingBox);
        }
    }
}
