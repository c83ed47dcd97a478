/*
 * Sends one reliable DespawnMessage for each pawn that has both ReadyToDespawn and an id; the pawn
 * itself is left in place.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;

namespace Zeph.Lifecycle.Death;

/// <summary>Asks the room to take away the pawns that their bots have finished with.</summary>
public sealed class DespawnPawnSystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var pawn in World.Each<ReadyToDespawn, GameEntityId>())
        {
            // Taking the tag off makes this a single request; otherwise it would be sent again in
            // every update.
            World.Remove<ReadyToDespawn>(pawn);
            uint id = World.Get<GameEntityId>(pawn).Id;
            var message = new DespawnMessage { GameId = id, AuthorId = id.GetShortPlayerId(), DespawnTimestamp = now };
            _MessageSender.SendMessage(message, reliable: true);
        }
    }
}
