namespace Quill.Referee.Players;

// A client speaks only for itself here, so both handlers go by the header and not by the id in the message.

sealed class PlayerLoadedHandler : MessageHandler<PlayerLoaded>
{
    [Dependency] readonly PlayersConnectionService _PlayersConnectionService = null!;

    public override void MessageReceived(PlayerLoaded message, MessageHeader header) =>
        _PlayersConnectionService.PlayerLoaded(header.UserId);
}

sealed class UpdateConnectedMessageHandler : MessageHandler<UpdateConnectedMessage>
{
    [Dependency] readonly PlayersConnectionService _PlayersConnectionService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    public override void MessageReceived(UpdateConnectedMessage message, MessageHeader header) =>
        _PlayersConnectionService.SetUpdateConnectedState(_PlayerIdsService.GetShortPlayerId(header.UserId));
}
