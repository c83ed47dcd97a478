/*
 * Turns each use record into one reliable message to the room, then fires a statistic signal for
 * the same ability. The id and timestamp come from the record, the additional data from
 * AbilityService at the moment of sending.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Abilities.Use;

/// <summary>Reports each use to the room, which counts the charge and tells the other players.</summary>
public sealed class AbilitySendUseSystem : EntitySystem
{
    static readonly Query _Unsent = Query.All<AbilityUseData>().None<RemoveTag>();

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly AbilityService _AbilityService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var record in World.Each(_Unsent))
        {
            var use = World.Get<AbilityUseData>(record);
            // Takes the record out of the query above, so a later update that still finds it does
            // not report the same use twice.
            World.Add<RemoveTag>(record);
            var data = new AbilityActivationData
            {
                AbilityGameId = use.AbilityGameId,
                ActivationTimestamp = use.ActivationTimestamp,
                AdditionalData = _AbilityService.GetAbilityData(use.AbilityGameId),
            };
            _MessageSender.SendMessage(new AbilityActivateMessage { Data = data }, reliable: true);
            _SignalBus.FireSignal(new UseAbilityStatisticSignal(use.AbilityGameId));
        }
    }
}
