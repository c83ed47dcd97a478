/*
 * Closes the death that DeathSystem opened with NeedDeathInitialize. It has to run after the
 * systems that select by that tag, such as CarrierDeathInitializeSystem, or they would find
 * nothing.
 */
using Zeph.Bots;

namespace Zeph.Lifecycle.Death;

/// <summary>Turns a dead pawn into a mere wreck: without id, control, camera or bot, and run by no client.</summary>
public sealed class DeathInitializationFinishSystem : EntitySystem
{
    [Dependency] readonly AIService? _AIService;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<NeedDeathInitialize>())
        {
            World.Remove<NeedDeathInitialize>(pawn);
            World.Remove<KilledTag>(pawn);
            World.Remove<ControlTag>(pawn);
            World.Remove<LocalPlayerControlTag>(pawn);
            World.Remove<CameraTargetTag>(pawn);
            // The bot is registered under the id, so it is signed off before the id is removed.
            if (World.TryGet(pawn, out GameEntityId id))
                _AIService?.UnregisterSimpleAgent(id.Id);
            World.Remove<GameEntityId>(pawn);

            foreach (var part in World.Buffer<LinkedElement>(pawn))
            {
                // Ownership is noted before LocalTag goes, as it could not be told afterwards.
                if (World.Has<LocalTag>(part.Entity))
                    World.Add<AfterDeathLocalTag>(part.Entity);
                World.Remove<LocalTag>(part.Entity);
                World.Remove<RemoteTag>(part.Entity);
            }
        }
    }
}
