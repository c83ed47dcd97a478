using Vantor.Bodies;
using Zeph.Models.Floating;

namespace Old;

/// <summary>A slab of a floating body, around its own place: it measures how much of it is under water.</summary>
public sealed class BuoyancySensor : Component
{
    /// <summary>The drag multiplier of a slab without any integrity left.</summary>
    const float BrokenDrag = 2;

    IBuoyancyEnvironment? _Environment;

    /// <summary>Metres from its bottom to its top.</summary>
    public float Height { get; init; } = 1;

    /// <summary>From 0 to 1: how much of its buoyancy is left.</summary>
    public float Integrity { get; set; } = 1;

    public float DragMult { get; init; } = 1;

    /// <summary>The share that is under water.</summary>
    public float SubmersionRate { get; private set; }

    public Vector3 Drag { get; private set; }

    /// <summary>Where the water brakes the slab.</summary>
    public Vector3 SubmersionCenter => Transform.Position - Transform.Rotation.Up() * Height * (SubmersionRate - 0.5f);

    public void Initialize(IBuoyancyEnvironment? environment) => _Environment = environment;

    public float GetDragMultiplier() => (DragMult - BrokenDrag) * Maths.Clamp01(Integrity) + BrokenDrag;

    public float GetSubmersionRate()
    {
        float water = _Environment?.HeightAt(Transform.Position) ?? 0;
        return Maths.Clamp01((water - Transform.Position.Y) / Height + 0.5f);
    }

    /// <summary>Across the surface of the water above or below it.</summary>
    public Vector3 GetWaterNormal()
    {
        var normal = Vectors.Up;
        _Environment?.SampleEnivironment(Transform.Position, out _, out normal);
        return normal;
    }

    public void RefreshSubmersion() => SubmersionRate = GetSubmersionRate();

    /// <param name="factors">Of the drag to the right, up and forward.</param>
    public void RefreshDrag(in Body body, Quaternion rotation, Vector3 factors)
    {
        var speed = rotation.Inverse().Rotate(body.VelocityAt(Transform.Position));
        Drag = rotation.Rotate(speed * factors) * GetDragMultiplier();
    }
}
