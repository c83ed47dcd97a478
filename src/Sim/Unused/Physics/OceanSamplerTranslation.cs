namespace Zeph.Physics;

/// <summary>The entity that is to lie on the water where this sampler finds it.</summary>
[UnusedByGame]
public struct OceanSamplerTranslation : IComponent
{
    public Entity Target;
}
