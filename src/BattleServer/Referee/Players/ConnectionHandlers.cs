namespace Quill.Referee.Players;

// A client reports only its own state here, so both handlers use the id from the header, not the one in the message.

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
