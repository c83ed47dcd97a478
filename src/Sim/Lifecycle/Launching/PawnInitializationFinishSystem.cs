namespace Zeph.Lifecycle.Launching;

/// <summary>Sees to it that a vehicle is initialised only once.</summary>
public sealed class PawnInitializationFinishSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<PawnTag, NeedInitialize>())
            World.Remove<NeedInitialize>(pawn);
    }
}
