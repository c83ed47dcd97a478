namespace Zeph.Core.Systems;

/// <summary>Lets the world run once its systems have their services; disposing the world ends that.</summary>
public sealed class WorldLifetimeSystem : EntitySystem, IDependent
{
    public void OnInjected() => World.Run();
}
