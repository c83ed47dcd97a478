namespace Zeph.Physics;

/// <summary>Lets a body float on all sensors below it.</summary>
public sealed class BuoyantBodyAuthoring : Authoring
{
    public Vector3 DragValue;
    public float DragOceanSpeedCoeff = 0.25f;
    public float RollCoeff = 1;

    /// <summary>Used until the running game has worked out the real one, so a wrong value throws a new ship out of the water.</summary>
    public float Volume = 25;

    public float ShipDraft = 0.5f;
    public float SubmersionRate = 0.5f;
    public required SceneObject CenterOfMass;

    public override void Bake(Baker baker)
    {
        var sensors = Object.FindAll<BuoyancySensorAuthoring>(Scope.Descendants);
        if (sensors.Count == 0 || ShipDraft <= 0)
            throw new PlainException("A body floats only with sensors and a draft above 0.");

        baker.Add(new BuoyantBody
        {
            DragValue = DragValue,
            OceanSpeedDragCoeff = DragOceanSpeedCoeff,
            RollCoeff = RollCoeff,
            CurrentRollCoeff = RollCoeff,
            Volume = Volume,
            ShipDraft = ShipDraft,
            CenterOfMass = baker.EntityOf(CenterOfMass),
            SubmersionRate = SubmersionRate,
        });
        baker.Add<RecalculateVolumeTag>();
        baker.Add<RecalculateCenterOfMassTag>();
        baker.AddBuffer(sensors.Select(sensor => new BuoyancySensorElement { Entity = baker.EntityOf(sensor) }));
    }
}

/// <summary>One point that carries the floating body above it, whose direct child it must be.</summary>
public sealed class BuoyancySensorAuthoring : Authoring
{
    public OceanSampleOptions OceanSampleOptions = OceanSampleOptions.RawPosition;
    public float Height = 1;
    public float Integrity = 1;
    public float DragMult = 1;

    public override void Bake(Baker baker)
    {
        baker.Add(new OceanSampler { Options = OceanSampleOptions });
        baker.Add(new BuoyancySensor
        {
            BuoyantBody = baker.EntityOf(Object.Find<BuoyantBodyAuthoring>(Scope.Ancestors)),
            Height = Height,
            Integrity = Integrity,
            DragMult = DragMult,
            LocalPosition = Transform.LocalPosition,
        });
    }
}

/// <summary>The centre of mass of a hull. The object's height says how far it lies above the ring of sensors.</summary>
public sealed class CenterOfMassAuthoring : ComponentAuthoring<CenterOfMass>;

/// <summary>Rights a hull that has turned over.</summary>
public sealed class FixRolloverAuthoring : Authoring
{
    public float ForceMult = 0.5f;

    public override void Bake(Baker baker) => baker.Add(new FixRolloverData { ForceMult = ForceMult });
}

/// <summary>Lifts a wing ship out of the water as it gathers speed.</summary>
public sealed class GlideBuoyancyAuthoring : Authoring
{
    /// <summary>In knots as the player reads them.</summary>
    public Vector2 SpeedRange = new(20, 70);

    public float SamplerHeight = 1;

    public override void Bake(Baker baker) => baker.Add(new GlideBuoyancyData
    {
        SamplerHeight = SamplerHeight,
        MinSpeed = SpeedRange.X / ShownUnits.KnotsPerUnit,
        MaxSpeed = SpeedRange.Y / ShownUnits.KnotsPerUnit,
    });
}
