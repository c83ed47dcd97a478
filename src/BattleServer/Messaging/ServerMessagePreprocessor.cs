namespace Quill.Messaging;

/// <summary>To whom and how the room sends a message.</summary>
public readonly record struct ServerMessageParameters(IReadOnlyList<int> Receivers, bool Reliable, byte ChannelId);

/// <summary>The room's reliable layer. Its ids run from 1, in one series for all receivers.</summary>
public sealed class ServerMessagePreprocessor : MessagePreprocessor<ServerMessageParameters>
{
    public ServerMessagePreprocessor() => InitializeAllocatedId(0);

    // Only a client that keeps asking and never acknowledges gets here: one that falls silent is soon sent nothing more.
    protected override int MaxPendingPerTarget => 512;

    protected override void SendDeliverySuccessfulMessage(int messageId, int actorNr) => NetworkMessageSender.Send(
        new DeliverySuccessfulMessage { MessageId = messageId },
        new ServerMessageParameters([actorNr], Reliable: false, ChannelId: 0),
        forceDisableReliable: false);

    protected override ServerMessageParameters ResendParameters(ServerMessageParameters parameters, int targetId) =>
        parameters with { Receivers = [targetId] };
}
