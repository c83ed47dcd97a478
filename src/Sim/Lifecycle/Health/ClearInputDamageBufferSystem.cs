namespace Zeph.Lifecycle.Health;

/// <summary>Empties the pending damage once it has been applied.</summary>
public sealed class ClearInputDamageBufferSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<InputDamage>())
            World.Buffer<InputDamage>(entity).Clear();
    }
}
