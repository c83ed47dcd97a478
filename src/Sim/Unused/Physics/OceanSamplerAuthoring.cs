namespace Zeph.Physics;

/// <summary>Samples the sea where its object stands.</summary>
[UnusedByGame]
public sealed class OceanSamplerAuthoring : Authoring
{
    public OceanSampleOptions Options = OceanSampleOptions.RawPosition;

    public override void Bake(Baker baker) => baker.Add(new OceanSampler { Options = Options });
}

/// <summary>Ties another object to the water that a sampler finds.</summary>
[UnusedByGame]
public sealed class OceanSamplerTranslationAuthoring : Authoring
{
    public required SceneObject Target;

    public override void Bake(Baker baker) => baker.Add(new OceanSamplerTranslation { Target = baker.EntityOf(Target) });
}
