using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>
/// One entity's counterpart in the solver. The components are authoritative: they are copied in before a step and back after it.
/// </summary>
internal sealed class SolverBody
{
    /// <summary>Larger values come from a simulation that has blown up, and would already break the solver's tree.</summary>
    const float MaxValue = 1e6f;

    readonly World _World;
    ColliderShape? _Shape;
    Vector3 _Scale;
    Vector3 _Center;
    (float Mass, Vector3 Inertia) _Inverse = (-1, default);
    TransformData _Pose = TransformData.Identity;
    BoundingVolumeHierarchy? _Mesh;
    bool _IsPlaced;
    bool _HasLoggedInvalid;

    public SolverBody(World world, Entity entity, RigidBody rigid)
    {
        _World = world;
        Entity = entity;
        Rigid = rigid;
        rigid.Tag = this;
        rigid.AffectedByGravity = false;
        rigid.Damping = (0, 0);
    }

    public Entity Entity { get; }
    public RigidBody Rigid { get; }
    public CollisionFilter Filter { get; private set; }
    public CollisionResponse Response { get; private set; }
    public bool Moves { get; private set; }

    /// <summary>The triangles of a mesh as they stand now; null for a body of one convex shape.</summary>
    public BoundingVolumeHierarchy? Mesh => _Shape is MeshShape ? _Mesh ??= new BoundingVolumeHierarchy(Rigid.Shapes) : null;

    /// <summary>
    /// The number of the last copy to the solver that included this body; if it falls behind, the entity or its components are gone.
    /// </summary>
    public int CopiedAt { get; set; }

    public void CopyToSolver(Vector3 gravity, float step)
    {
        Moves = _World.Has<BodyData>(Entity) && _World.Has<BodyVelocity>(Entity) && !_World.Has<ParentData>(Entity);
        var collider = _World.Has<BodyCollider>(Entity) ? _World.Get<BodyCollider>(Entity) : default;
        Filter = _World.IsEnabled<BodyCollider>(Entity) ? collider.Filter : default;
        Response = collider.Response;
        if (Rigid.Friction != collider.Friction || Rigid.Restitution != collider.Restitution)
        {
            Rigid.Friction = collider.Friction;
            Rigid.Restitution = collider.Restitution;
        }

        if (Moves)
            CopyMoving(_World.Body(Entity), collider.Shape, gravity, step);
        else
            CopyStatic(collider.Shape);
    }

    public void CopyFromSolver()
    {
        _Mesh = null;
        var body = _World.Body(Entity);
        Quaternion rotation = Rigid.Orientation;
        body.Transform.Rotation = rotation;
        body.Transform.Position = (Vector3)Rigid.Position - Vector3.Transform(_Center, rotation);
        body.Velocity.Linear = Rigid.Velocity;
        body.WorldAngularVelocity = Rigid.AngularVelocity;
        if (IsValid(body))
        {
            _Pose = body.Transform;
            return;
        }

        Recover(body);
        Rigid.ClearContactCache();
        Rigid.Velocity = JVector.Zero;
        Rigid.AngularVelocity = JVector.Zero;
        Place(_Pose);
    }

    void CopyMoving(Body body, ColliderShape? shape, Vector3 gravity, float step)
    {
        if (!IsValid(body))
            Recover(body);

        ref var data = ref body.Data;
        ref var velocity = ref body.Velocity;

        // The solver looks for contacts only where a dynamic body is involved, and a body that only reports is never pushed anyway.
        SetMotionType(data.IsKinematic && Response is CollisionResponse.Push ? MotionType.Kinematic : MotionType.Dynamic);
        if (_Inverse != (data.InverseMass, data.InverseInertia))
        {
            _Inverse = (data.InverseMass, data.InverseInertia);
            var tensor = new JSymmetricMatrix { M11 = _Inverse.Inertia.X, M22 = _Inverse.Inertia.Y, M33 = _Inverse.Inertia.Z };
            Rigid.SetMassInertia(tensor, _Inverse.Mass, setAsInverse: true);
        }

        var center = IsValid(data.CenterOfMass) ? data.CenterOfMass * body.Transform.Scale : _Center;
        Fit(shape, body.Transform, new Vector3(body.Transform.Scale), center);

        // The whole step's gravity is added at once, like the impulses before it, so that a floating body comes to rest with no velocity.
        if (!data.IsKinematic && float.IsFinite(data.GravityFactor))
            velocity.Linear += gravity * (data.GravityFactor * step);
        velocity.Linear *= Maths.Clamp01(1 - data.LinearDamping * step);
        velocity.Angular *= Maths.Clamp01(1 - data.AngularDamping * step);
        Rigid.Velocity = velocity.Linear;
        Rigid.AngularVelocity = body.WorldAngularVelocity;
    }

    void CopyStatic(ColliderShape? shape)
    {
        SetMotionType(MotionType.Static);
        var matrix = _World.ComputeMatrix(Entity);
        var pose = matrix.Pose;
        var scale = new Vector3(matrix.Right.Length(), matrix.Up.Length(), matrix.Forward.Length());
        if (IsValid(pose.Position) && IsValid(scale))
            Fit(shape, pose, scale, Vector3.Zero);
        else
            LogInvalidOnce();
    }

    /// <summary>Setting a pose makes the solver forget the body's contacts, so it is set only when something else has changed it.</summary>
    void Fit(ColliderShape? shape, TransformData pose, Vector3 scale, Vector3 center)
    {
        // Rotation changes the last digits of a matrix's scale.
        var reshaped = shape != _Shape || Vector3.DistanceSquared(scale, _Scale) > 1e-8f || center != _Center;
        if (!reshaped && _IsPlaced && pose == _Pose)
            return;

        var rebuild = shape != _Shape || (reshaped && shape is MeshShape);
        if (rebuild)
            Rigid.ClearShapes(MassInertiaUpdateMode.Preserve);
        if (reshaped)
        {
            _Shape = shape;
            _Scale = scale;
            _Center = center;
        }

        if (reshaped && Rigid.Shapes.Count == 1 && Rigid.Shapes[0] is ConvexProxy proxy)
        {
            proxy.Scale = scale;
            proxy.Shift = -center;
        }

        Place(pose);
        if (rebuild)
            Rigid.AddShapes(BuildShapes(), MassInertiaUpdateMode.Preserve);
        else if (reshaped && Rigid.Shapes.Count == 1)
            Rigid.World.DynamicTree.Update(Rigid.Shapes[0]);
    }

    IEnumerable<RigidBodyShape> BuildShapes()
    {
        if (_Shape is not MeshShape mesh)
            return _Shape is ConvexShape convex ? [new ConvexProxy(convex) { Scale = _Scale, Shift = -_Center }] : [];

        JVector[] corners = [.. mesh.Points.Select(point => (JVector)(point * _Scale - _Center))];
        return TriangleShape.CreateAllShapes(new TriangleMesh(corners, mesh.Indices, ignoreDegenerated: true));
    }

    void Place(TransformData pose)
    {
        _Pose = pose;
        _IsPlaced = true;
        _Mesh = null;
        var rotation = pose.Rotation.LengthSquared() > 1e-12f ? Quaternion.Normalize(pose.Rotation) : Quaternion.Identity;
        Rigid.Position = pose.Position + Vector3.Transform(_Center, rotation);
        Rigid.Orientation = rotation;
    }

    void SetMotionType(MotionType type)
    {
        if (Rigid.MotionType == type)
            return;

        // Bodies never fall asleep automatically here, and the solver would measure every triangle of an awake island in every step.
        Rigid.MotionType = type;
        if (type is MotionType.Static)
            Rigid.World.ForceSleepIsland(Rigid.Island);
        else
            Rigid.SetActivationState(true);
    }

    void Recover(Body body)
    {
        body.Transform = _Pose;
        body.Velocity = default;
        LogInvalidOnce();
    }

    void LogInvalidOnce()
    {
        if (!_HasLoggedInvalid)
            Log.Error($"The body of {_World.NameOf(Entity)} in {_World.Name} is no longer finite and returns to its last good pose.");
        _HasLoggedInvalid = true;
    }

    static bool IsValid(Body body) => IsValid(body.Transform.Position) && IsValid(body.Velocity.Linear) && IsValid(body.Velocity.Angular)
        && body.Transform.Rotation.LengthSquared() + MathF.Abs(body.Transform.Scale) < MaxValue;

    static bool IsValid(Vector3 vector) => vector.LengthSquared() < MaxValue * MaxValue;
}
