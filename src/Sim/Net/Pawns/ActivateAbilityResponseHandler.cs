using Quill.Messaging;
using Quill.Protocol;
using Quill.Protocol.Messages;
using VantorDI;
using Zeph.Abilities.Use;

namespace Zeph.Net.Pawns;

/// <summary>Plays here what another client has used, from the moment at which it was used there.</summary>
public sealed class ActivateAbilityResponseHandler : MessageHandler<AbilityActivateMessageResponse>
{
    [Dependency] readonly World _World = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IBotControl? _AIControlService;

    public override void MessageReceived(AbilityActivateMessageResponse message, MessageHeader header)
    {
        uint id = message.Data.AbilityGameId;
        byte player = id.GetShortPlayerId();
        if (_PlayerIdsService.IsLocal(player) || _AIControlService?.IsControlledByLocalPlayer(player) == true)
            return;

        if (Find(id) is { IsNull: false } ability)
            _World.BeginUse(ability, message.Data.ActivationTimestamp);
    }

    /// <summary>A wreck's abilities keep their ids, which those of its respawned ship have too: the one that can act comes first.</summary>
    Entity Find(uint id)
    {
        var found = Entity.Null;
        foreach (var ability in _World.Each<AbilityTag, GameEntityId>())
        {
            if (_World.Get<GameEntityId>(ability).Id == id && (found.IsNull || _World.SuitsOwnerState(ability)))
                found = ability;
        }
        return found;
    }
}
