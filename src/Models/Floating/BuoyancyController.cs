using Old;
using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Models.Floating;

/// <summary>Lets the rigid body of its object float on the sensors below it.</summary>
public sealed class BuoyancyController : Component
{
    const float WaterDamping = 125, WaterDensity = 100;

    BuoyancySensor[] _Sensors = [];
    float _OptOutDragMult, _OptOutAngularDragShoulder;
    Vector3 _Inertia;
    bool _OptOut;

    public IBuoyancyEnvironment? Environment { get; init; }

    /// <summary>Pushes at right angles to the waves instead of straight up, so that things slide down them.</summary>
    public bool UseEnvironmentNormals { get; init; }

    /// <summary>
    /// How much water the whole body displaces: twice as much as it needs to float, unless <see cref="UseManualVolume"/> is set.
    /// </summary>
    public float Volume { get; set; } = 10;
    public bool UseManualVolume { get; init; }

    /// <summary>How many metres the centre of mass lies above the sensors.</summary>
    public float CenterOfMass { get; init; }

    public float RollCoeff { get; init; } = 1;

    /// <summary>Drag to the right, up and forward.</summary>
    public Vector3 DragFactors { get; init; } = new(0.75f, 0.19f, 0.125f);

    [UnusedByGame]
    public float GetAverageDragMultiplier() => _Sensors.Average(sensor => sensor.GetDragMultiplier());

    /// <summary>Keeps the body level at the water's surface, where only drag acts on it, or lets it float again.</summary>
    public void SetBuoyancyOptOut(bool optOut)
    {
        if (_OptOut == optOut || _Sensors.Length == 0 || Object.Get<SceneEntity>() is not { World.IsDisposed: false } owner)
            return;
        _OptOut = optOut;
        var body = new Body(owner.World, owner.Entity);
        if (!optOut)
        {
            body.Data.GravityFactor = 1;
            body.Data.Inertia = _Inertia;
            return;
        }

        _Inertia = body.Data.Inertia;

        // An axis without inertia cannot be turned.
        body.Data.Inertia *= Vectors.Up;
        body.Data.GravityFactor = 0;
        _OptOutDragMult = _Sensors.Average(sensor => sensor.DragMult);
        _OptOutAngularDragShoulder = 0;
        foreach (var sensor in _Sensors)
        {
            var arm = (sensor.Transform.Position - body.WorldCenterOfMass).WithY(0);
            var along = body.Transform.Rotation.Inverse().Rotate(arm.Normalized());
            _OptOutAngularDragShoulder += arm.Length() * sensor.DragMult * 0.5f
                * (MathF.Abs(along.X) * DragFactors.Z + MathF.Abs(along.Z) * DragFactors.X);
        }

        LieFlat(body);
    }

    protected override void OnFirstFrame()
    {
        _Sensors = [.. Object.FindAll<BuoyancySensor>(Scope.Descendants)];
        foreach (var sensor in _Sensors)
            sensor.Initialize(Environment);
        if (_Sensors.Length == 0 || Object.Get<SceneEntity>() is not { World.IsDisposed: false } owner)
            return;

        var body = new Body(owner.World, owner.Entity);
        var middle = _Sensors.Aggregate(Vector3.Zero, (sum, sensor) => sum + sensor.Transform.Position) / _Sensors.Length;
        body.Data.CenterOfMass = body.Transform.InverseTransformDirection(middle - body.Transform.Position) + Vectors.Up * CenterOfMass;
        if (!UseManualVolume)
            Volume = body.Data.Mass / WaterDensity * 2;
    }

    protected override void OnFixedStep()
    {
        if (_Sensors.Length == 0 || Object.Get<SceneEntity>() is not { World.IsDisposed: false } owner)
            return;

        // The sensors must be where the body is now, not where the last frame showed it.
        var body = new Body(owner.World, owner.Entity);
        Transform.SetPose(body.Transform.Position, body.Transform.Rotation);
        if (_OptOut)
            Damp(body);
        else
            Float(body, -owner.World.Bodies.Gravity.Y);
    }

    void Float(in Body body, float gravity)
    {
        float step = Clock.FixedDeltaTime, share = step * Volume / _Sensors.Length;
        var rotation = body.Transform.Rotation;
        var drag = Vector3.Zero;
        foreach (var sensor in _Sensors)
        {
            sensor.RefreshDrag(body, rotation, DragFactors);
            drag += sensor.Drag / _Sensors.Length;
        }

        foreach (var sensor in _Sensors)
        {
            sensor.RefreshSubmersion();
            var way = UseEnvironmentNormals ? sensor.GetWaterNormal() : Vectors.Up;
            body.ApplyImpulse(
                way * (sensor.Integrity * sensor.SubmersionRate * WaterDensity * gravity * share), sensor.Transform.Position);
            body.ApplyImpulse(sensor.Drag * (-WaterDamping * sensor.SubmersionRate * share), sensor.SubmersionCenter);
        }

        body.Velocity.Angular.Z -= Vector3.Dot(drag, rotation.Right()) * RollCoeff * step;
    }

    void Damp(in Body body)
    {
        LieFlat(body);
        var rotation = body.Transform.Rotation;
        var speed = rotation.Inverse().Rotate(body.Velocity.Linear);
        float strength = Volume * 0.5f * -WaterDamping * Clock.FixedDeltaTime;
        body.ApplyImpulse(rotation.Rotate(speed * DragFactors.WithY(0)) * _OptOutDragMult * strength);
        body.ApplyAngularImpulse(Vectors.Up * body.WorldAngularVelocity.Y * _OptOutAngularDragShoulder * strength);
    }

    static void LieFlat(in Body body)
    {
        body.Transform.Position = body.Transform.Position.WithY(0);
        body.Transform.Rotation = Rotations.Euler(0, body.Transform.Rotation.ToEuler().Y, 0);
        body.Velocity.Linear = body.Velocity.Linear.WithY(0);
        body.Velocity.Angular *= Vectors.Up;
    }
}
