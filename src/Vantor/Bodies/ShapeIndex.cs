using System.Runtime.InteropServices;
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

    /// <summary>To be called when the bodies have moved: the next query sorts them again.</summary>
    public void Invalidate()
    {
        _IsCurrent = false;
        Revision++;
    }

    /// <summary>Adds the shapes whose boxes touch this one.</summary>
    public void Gather(Vector3 low, Vector3 high, CollisionFilter filter, List<RigidBodyShape> found)
    {
        foreach (var kind in Kinds)
        {
            if (!kind.Filter.Meets(filter))
                continue;

            var boxes = kind.Boxes;
            for (var block = 0; block < boxes.Blocks; block++)
            {
                for (var met = boxes.Touching(block, low, high); met != 0; met &= met - 1)
                {
                    ref readonly var body = ref kind.Bodies[BoxBlocks.IndexOf(block, met)];
                    if (!IsLiving(body))
                        continue;
                    if (body.Mesh is { } mesh)
                        mesh.Gather(low, high, found);
                    else
                        found.Add(body.Shape);
                }
            }
        }
    }

    public void Cast(ref RayQuery ray, CollisionFilter filter)
    {
        foreach (var kind in Kinds)
        {
            if (!kind.Filter.Meets(filter))
                continue;

            var boxes = kind.Boxes;
            for (var block = 0; block < boxes.Blocks; block++)
            {
                for (var met = boxes.Crossed(block, ray.Line, ray.Share); met != 0; met &= met - 1)
                {
                    ref readonly var body = ref kind.Bodies[BoxBlocks.IndexOf(block, met)];
                    if (body.Entity == ray.Except || !IsLiving(body))
                        continue;
                    if (body.Mesh is { } mesh)
                        mesh.Cast(ref ray);
                    else
                        ray.Try(body.Shape);
                }
            }
        }
    }

    /// <summary>False for a body whose entity has gone since the index was built.</summary>
    bool IsLiving(in Member body) => world.Has<BodyCollider>(body.Entity);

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
        readonly List<Member> _Bodies = [];

        public ReadOnlySpan<Member> Bodies => CollectionsMarshal.AsSpan(_Bodies);
        public BoxBlocks Boxes { get; } = new();

        public void Clear()
        {
            _Bodies.Clear();
            Boxes.Clear();
        }

        public void Add(SolverBody body)
        {
            var member = new Member(body.Entity, body.Mesh, body.Rigid.Shapes[0]);
            _Bodies.Add(member);
            Boxes.Add(member.Mesh?.Bounds ?? member.Shape.WorldBoundingBox);
        }
    }

    /// <summary>What a search needs of a body.</summary>
    /// <param name="Mesh">Null for a body of one convex shape.</param>
    public readonly record struct Member(Entity Entity, BoundingVolumeHierarchy? Mesh, RigidBodyShape Shape);
}
