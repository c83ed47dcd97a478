namespace Quill.Referee.Effects;

sealed class ApplyStatusEffectMessageHandler : BattleMessageHandler<ApplyStatusEffectMessage>
{
    [Dependency] readonly StatusEffectService _StatusEffectService = null!;

    protected override bool IsAllowed(ApplyStatusEffectMessage message) =>
        SenderCommanded(message.Data.SourceGameId, message.Data.StartTimestamp);

    protected override void Handle(ApplyStatusEffectMessage message) => _StatusEffectService.ApplyStatusEffect(message.Data);
}

/// <summary>Ends the negative effects on a repaired pawn. Like the repair, this affects only a player's own pawns.</summary>
sealed class ClearNegativeStatusMessageHandler : BattleMessageHandler<ClearNegativeStatusMessage>
{
    [Dependency] readonly StatusEffectService _StatusEffectService = null!;

    protected override bool IsAllowed(ClearNegativeStatusMessage message) =>
        SenderCommanded(message.GameId, message.RepairTimestamp);

    protected override void Handle(ClearNegativeStatusMessage message) =>
        _StatusEffectService.ClearNegativeStatusEffects(message.GameId, message.RepairTimestamp);
}

sealed class AddStatModificationMessageHandler : BattleMessageHandler<AddStatModificationMessage>
{
    [Dependency] readonly StatModificationService _StatModificationService = null!;

    protected override bool IsAllowed(AddStatModificationMessage message) => InDebugRoom;

    protected override void Handle(AddStatModificationMessage message) => _StatModificationService.AddStatModification(
        message.SourceGameId, message.TargetGameId, message.ModificationType, message.StatType, message.ModificationValue);
}

sealed class RemoveStatModificationMessageHandler : BattleMessageHandler<RemoveStatModificationMessage>
{
    [Dependency] readonly StatModificationService _StatModificationService = null!;

    protected override bool IsAllowed(RemoveStatModificationMessage message) => InDebugRoom;

    protected override void Handle(RemoveStatModificationMessage message) =>
        _StatModificationService.RemoveStatModification((StatModificationId)message.StatModificationId);
}
