using Quill.Messaging;
using Quill.Protocol.Messages;
using Zeph.Abilities.Use;
using Zeph.Net.Shooting;

namespace Zeph.Net.Pawns;

/// <summary>Plays another client's use of an ability, from the moment at which it was used there.</summary>
public sealed class ActivateAbilityResponseHandler : MessageHandler<AbilityActivateMessageResponse>
{
    // Null at first: messages arrive while the battle is still loading.
    [Dependency] readonly World? _World;
    [Dependency] readonly ShootService? _ShootService;

    public override void MessageReceived(AbilityActivateMessageResponse message, MessageHeader header)
    {
        uint id = message.Data.AbilityGameId;
        if (_World is not { IsDisposed: false } world || _ShootService?.IsLocal(id) != false)
            return;

        if (Find(world, id) is { IsNull: false } ability)
            world.BeginUse(ability, message.Data.ActivationTimestamp);
    }

    /// <summary>A wreck's abilities share their ids with those of its respawned ship: the one that can act is preferred.</summary>
    static Entity Find(World world, uint id)
    {
        var found = Entity.Null;
        foreach (var ability in world.Each<AbilityTag, GameEntityId>())
        {
            if (world.Get<GameEntityId>(ability).Id == id && (found.IsNull || world.SuitsOwnerState(ability)))
                found = ability;
        }
        return found;
    }
}
