/*
 * Pairs a firing launcher's target with the last drone in its carrier's squadron, takes a round
 * and sends both ids as a message. The same data is then announced on the local signal bus.
 * LastDroneLedBy walks from the carrier to its owner, whose buffer lists the squadron's members.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Weapons.Sending;

namespace Zeph.Weapons.Launching;

/// <summary>The leader of a squadron of drones sends the last of them at its target.</summary>
public sealed class KamikazeLauncherShootSystem : EntitySystem
{
    static readonly Query _Launchers =
        Query.All<IsShootingTag, KamikazeLauncherTag, WeaponMagasinData, TargetData, GameEntityId, LocalTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            ref var magazine = ref World.Get<WeaponMagasinData>(launcher);
            // Only the leader gets an id here, so the launchers of the other members stop at the
            // next check.
            uint drone = LastDroneLedBy(World.CarrierOf(launcher));
            uint target = World.TargetIdOf(launcher);
            // All three conditions are tested before the round is taken, so a trigger without
            // drone or target costs nothing.
            if (magazine.CurrentMagasin < 1 || drone == 0 || target == 0)
                continue;

            magazine.CurrentMagasin--;
            var launch = new LaunchKamikazeMessageData
            {
                KamikazeId = drone,
                TargetId = target,
                SourceId = World.Get<GameEntityId>(launcher).Id,
            };
            _MessageSender.SendMessage(new LaunchKamikazeMessage { Data = launch }, reliable: true);
            _SignalBus.Announce(launch);
        }
    }

    /// <summary>0 for a pawn that leads none.</summary>
    uint LastDroneLedBy(Entity pawn) => World.Has<SquadronLeaderTag>(pawn)
        && World.TryGetBuffer<SquadronParticipantElement>(World.OwnerOf(pawn), out var members)
        && members is [.., var last]
        && World.TryGet(last.Entity, out GameEntityId drone)
            ? drone.Id
            : 0;
}
