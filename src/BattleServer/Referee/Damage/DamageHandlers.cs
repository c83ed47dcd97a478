namespace Quill.Referee.Damage;

// Taking damage only from the client that commands its source also makes a fire count once, however many clients watch it burn.
sealed class DamageMessageHandler : BattleMessageHandler<DamageDataMessage>
{
    [Dependency] readonly HealthService _HealthService = null!;

    protected override bool IsAllowed(DamageDataMessage message) => SenderCommands(message.SourceId);

    protected override void Handle(DamageDataMessage message) =>
        _HealthService.DealDamage(message.SourceId, message.VictimId, message.DamageAmount, Clock.Current.TickCount, isRamming: false);
}

// The message names no dealer, and a client reports both sides of a collision: any player may send it.
sealed class RammingDamageHandler : BattleMessageHandler<RammingDamageData>
{
    [Dependency] readonly HealthService _HealthService = null!;

    protected override bool IsAllowed(RammingDamageData message) => true;

    protected override void Handle(RammingDamageData message) =>
        _HealthService.DealDamage(message.VictimId, message.VictimId, message.DamageAmount, Clock.Current.TickCount, isRamming: true);
}

// Repairs reach the ships of others too, and the message names no healer.
sealed class HealDataHandler : BattleMessageHandler<HealDataMessage>
{
    [Dependency] readonly HealthService _HealthService = null!;

    protected override bool IsAllowed(HealDataMessage message) => true;

    protected override void Handle(HealDataMessage message) =>
        _HealthService.RestoreHealth(message.HealTargetId, message.HealAmount, message.HealTimestamp);
}

sealed class TutorialKillShipMessageHandler : BattleMessageHandler<TutorialKillShipMessage>
{
    [Dependency] readonly HealthService _HealthService = null!;

    protected override bool IsAllowed(TutorialKillShipMessage message) => InTutorial;

    protected override void Handle(TutorialKillShipMessage message) => _HealthService.ForceKill(message.TargetGameId);
}
