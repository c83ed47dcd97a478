namespace Quill.Referee.Landing;

sealed class TakeLandingPointMessageHandler : BattleMessageHandler<TakeLandingPointMessage>
{
    [Dependency] readonly LandingService _LandingService = null!;

    protected override bool IsAllowed(TakeLandingPointMessage message) =>
        SenderActsFor(message.AuthorId) && SenderCommands(message.Squadron);

    protected override void Handle(TakeLandingPointMessage message) =>
        _LandingService.TakePoint(message.LandingZoneId, message.LandingPointId, message.Squadron, directLandingSpawn: true);
}

sealed class SpawnLandingMessageHandler : BattleMessageHandler<SpawnStraightLandingMessage>
{
    [Dependency] readonly LandingService _LandingService = null!;

    protected override bool IsAllowed(SpawnStraightLandingMessage message) =>
        SenderActsFor(message.AuthorId) && SenderCommands(message.SquadronToSpawn);

    protected override void Handle(SpawnStraightLandingMessage message) => _LandingService.SpawnStraightLanding(message);
}

sealed class SpawnHelicopterLandingMessageHandler : BattleMessageHandler<SpawnHelicopterLandingMessage>
{
    [Dependency] readonly LandingService _LandingService = null!;

    protected override bool IsAllowed(SpawnHelicopterLandingMessage message) =>
        SenderActsFor(message.AuthorId) && SenderCommands(message.SquadronToSpawn);

    protected override void Handle(SpawnHelicopterLandingMessage message) => _LandingService.SpawnHelicopterLanding(message);
}
