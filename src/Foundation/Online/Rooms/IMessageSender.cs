namespace Quill.Online.Rooms;

/// <summary>Sends messages from the game to the battle room, wherever that runs.</summary>
public interface IMessageSender
{
    void SendMessage<T>(T message, bool reliable) where T : class;
}
