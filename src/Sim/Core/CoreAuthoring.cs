namespace Zeph.Core;

/// <summary>Adds a single component, with its default values.</summary>
public abstract class ComponentAuthoring<T> : Authoring where T : struct, IComponent
{
    public sealed override void Bake(Baker baker) => baker.Add<T>();
}

/// <summary>What the camera follows while a new player chooses a ship.</summary>
public sealed class StartShipCameraTargetAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<GameEntityId>();
        baker.Add<CameraDirection>();
        baker.Add<TransformViewData>();
        baker.Add<StartShipCameraTargetData>();
    }
}
