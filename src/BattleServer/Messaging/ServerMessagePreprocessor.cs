namespace Quill.Messaging;

/// <summary>How and to which receivers the room sends a message.</summary>
public readonly record struct ServerMessageParameters(IReadOnlyList<int> Receivers, bool Reliable, byte ChannelId);

/// <summary>The room's reliable layer. Its ids start at 1 and are shared by all receivers.</summary>
public sealed class ServerMessagePreprocessor : MessagePreprocessor<ServerMessageParameters>
{
    public ServerMessagePreprocessor() => InitializeAllocatedId(0);

    /// <summary>
    /// Only a client that keeps sending requests but never acknowledges reaches this limit: the room soon stops sending to a silent one.
    /// </summary>
    protected override int MaxPendingPerTarget => 512;

    protected override void SendDeliverySuccessfulMessage(int messageId, int actorNr) => NetworkMessageSender.Send(
        new DeliverySuccessfulMessage { MessageId = messageId },
        new ServerMessageParameters([actorNr], Reliable: false, ChannelId: 0),
        forceDisableReliable: false);

    protected override ServerMessageParameters ResendParameters(ServerMessageParameters parameters, int targetId) =>
        parameters with { Receivers = [targetId] };
}
