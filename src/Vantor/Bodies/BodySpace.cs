using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>The rigid bodies of one world. Contacts and queries see them as the last fixed step left them.</summary>
public sealed partial class BodySpace
{
    /// <summary>Downward acceleration in m/s², unless a world sets its own.</summary>
    public const float EarthGravity = 9.81f;

    static readonly Query _Members = Query.All<TransformData>().Present<BodyCollider>();
    static readonly Query _Shapeless = Query.All<TransformData, BodyData, BodyVelocity>().None<BodyCollider>();

    readonly World _World;
    readonly Jitter2.World _Solver = new() { AllowDeactivation = false, Gravity = default, SolveMode = Jitter2.SolveMode.Deterministic };
    readonly ContactCollector _Collector = new();
    readonly Dictionary<Entity, SolverBody> _ByEntity = [];
    readonly List<SolverBody> _Bodies = [];
    int _CopyCount;

    internal BodySpace(World world)
    {
        _World = world;
        _Solver.BroadPhaseFilter = _Collector;
        _Solver.NarrowPhaseFilter = _Collector;
        _Index = new ShapeIndex(world, _Bodies);
    }

    public Vector3 Gravity { get; set; } = new(0, -EarthGravity, 0);

    /// <summary>Every pair that touched in the last fixed step, once, in order of entity numbers.</summary>
    public ReadOnlySpan<Contact> Contacts => CollectionsMarshal.AsSpan(_Collector.Contacts);

    /// <summary>Lets queries see new, moved and removed bodies now, without waiting for the next fixed step.</summary>
    [UnusedByGame]
    public void Refresh()
    {
        CopyToSolver(0);
        _Index.Invalidate();
    }

    internal static SolverBody Owner(IDynamicTreeProxy proxy) => (SolverBody)((RigidBodyShape)proxy).RigidBody.Tag!;

    internal void Step(float step)
    {
        CopyToSolver(step);
        _Collector.Begin();
        if (_Bodies.Count > 0)
            Solve(step);
        _Index.Invalidate();
    }

    internal void Dispose()
    {
        _Collector.Begin();
        _Solver.Dispose();
    }

    void Solve(float step)
    {
        // The solver is made for steps of at most 1/60 s; at our sizes one thread is quicker than its pool, and repeatable.
        _Solver.Step(step / 2, multiThread: false);
        _Solver.Step(step / 2, multiThread: false);
        _Collector.End();
        foreach (var body in _Bodies)
        {
            if (body.Moves)
                body.CopyFromSolver();
        }
    }

    void CopyToSolver(float step)
    {
        _CopyCount++;
        foreach (var entity in _World.Each(_Members))
            CopyToSolver(entity, step);
        foreach (var entity in _World.Each(_Shapeless))
            CopyToSolver(entity, step);

        for (var i = _Bodies.Count - 1; i >= 0; i--)
        {
            if (_Bodies[i].CopiedAt == _CopyCount)
                continue;

            _Solver.Remove(_Bodies[i].Rigid);
            _ByEntity.Remove(_Bodies[i].Entity);
            _Bodies.RemoveAt(i);
        }
    }

    void CopyToSolver(Entity entity, float step)
    {
        if (!_ByEntity.TryGetValue(entity, out var body))
        {
            body = new SolverBody(_World, entity, _Solver.CreateRigidBody());
            _ByEntity[entity] = body;
            _Bodies.Add(body);
        }

        if (body.CopiedAt == _CopyCount)
            return;

        body.CopiedAt = _CopyCount;
        body.CopyToSolver(Gravity, step);
    }
}
