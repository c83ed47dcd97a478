namespace Vantor.Entities;

/// <summary>An entity's place relative to its parent, or in the world if it has none.</summary>
public record struct TransformData(Vector3 Position, Quaternion Rotation, float Scale = 1) : IComponent
{
    public Vector3 Position = Position;
    public Quaternion Rotation = Rotation;
    public float Scale = Scale;

    public TransformData() : this(Vector3.Zero) { }

    public TransformData(Vector3 position) : this(position, Quaternion.Identity) { }

    public static TransformData Identity => new();

    public readonly Vector3 Right => TransformDirection(Vector3.UnitX);
    public readonly Vector3 Up => TransformDirection(Vector3.UnitY);
    public readonly Vector3 Forward => TransformDirection(Vector3.UnitZ);

    public readonly Matrix4x4 ToMatrix()
    {
        var matrix = Matrix4x4.CreateFromQuaternion(Rotation);
        if (Scale != 1)
            matrix *= Matrix4x4.CreateScale(Scale);
        matrix.Translation = Position;
        return matrix;
    }

    public readonly Vector3 TransformPoint(Vector3 point) => Position + TransformDirection(point * Scale);
    public readonly Vector3 InverseTransformPoint(Vector3 point) => InverseTransformDirection(point - Position) / Scale;
    public readonly Vector3 TransformDirection(Vector3 direction) => Vector3.Transform(direction, Rotation);
    public readonly Vector3 InverseTransformDirection(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    public override readonly string ToString() => $"{Position} {Rotation} x{Scale}";
}

/// <summary>An entity's place in the world as of the last <see cref="TransformSystem"/> update, once a frame.</summary>
/// <remarks>That of a rigid body is up to one fixed step ahead of its <see cref="TransformData"/>.</remarks>
public record struct WorldMatrix(Matrix4x4 Value) : IComponent
{
    public WorldMatrix() : this(Matrix4x4.Identity) { }

    public readonly Vector3 Position => Value.Translation;

    /// <summary>The axes are as long as the scale.</summary>
    public readonly Vector3 Right => new(Value.M11, Value.M12, Value.M13);
    public readonly Vector3 Up => new(Value.M21, Value.M22, Value.M23);
    public readonly Vector3 Forward => new(Value.M31, Value.M32, Value.M33);

    /// <summary>The rotation alone, whatever scale or shear the matrix carries; none if it has collapsed.</summary>
    public readonly Quaternion Rotation
    {
        get
        {
            var right = Vector3.Normalize(Right);
            var up = Vector3.Normalize(Up - right * Vector3.Dot(Up, right));
            var forward = Vector3.Cross(right, up);
            if (!float.IsFinite(forward.X))
                return Quaternion.Identity;

            var axes = Matrix4x4.Create(new Vector4(right, 0), new Vector4(up, 0), new Vector4(forward, 0), Vector4.UnitW);
            return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(axes));
        }
    }

    /// <summary>Position, rotation and uniform scale.</summary>
    public readonly TransformData Pose => new(Position, Rotation, Right.Length());

    public readonly Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point, Value);

    public readonly Vector3 InverseTransformPoint(Vector3 point) =>
        Matrix4x4.Invert(Value, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    public override readonly string ToString() => Pose.ToString();
}

/// <summary>A scale that differs by axis, applied before the entity's <see cref="TransformData"/>.</summary>
public record struct StretchData(Vector3 Scale) : IComponent;

/// <summary>The entity that this one moves with.</summary>
public record struct ParentData(Entity Entity) : IComponent;

/// <summary>A direct child; the list is made from the parent links by the <see cref="TransformSystem"/>.</summary>
public record struct ChildElement(Entity Entity) : IBufferElement;

/// <summary>A member of the group that is instantiated and destroyed with the entity, itself first.</summary>
public record struct LinkedElement(Entity Entity) : IBufferElement;
