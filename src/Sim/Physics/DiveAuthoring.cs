using Vantor.Bodies;

namespace Zeph.Physics;

/// <summary>Lets a hull dive. Its mass at the surface is that of the body on the same object.</summary>
public sealed class ShipDiveDataAuthoring : Authoring
{
    public float DiveMassCoeff = 1.6f;

    /// <summary>Seconds between two changes of depth.</summary>
    public float DiveTimeout = 5;

    public override void Bake(Baker baker)
    {
        baker.Add(new ShipDiveData
        {
            OriginMass = Object.Require<BodyAuthoring>().Mass,
            DiveMassCoeff = DiveMassCoeff,
            Timer = new TimerData(DiveTimeout),
        });
        baker.Add<LockDiveTag>();
        baker.Add<DiveSoundTag>();
    }
}

/// <summary>A submarine's air, full at the start.</summary>
public sealed class OxygenDataAuthoring : Authoring
{
    public float OxygenMax = 100;
    public float Rate = 1.6f;
    public float Recovery = 10;

    public override void Bake(Baker baker) =>
        baker.Add(new OxygenData { OxygenMax = OxygenMax, CurrentOxygen = OxygenMax, Rate = Rate, Recovery = Recovery });
}
