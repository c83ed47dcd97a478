namespace Quill.Referee.Shooting;

/// <summary>Counts the uses of abilities; their effects happen on the clients.</summary>
public sealed class AbilityService : IService
{
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;

    public ILookup<uint, uint> AbilityByPawnMap { get; private set; } = null!;
    public IReadOnlyDictionary<uint, uint> PawnByAbilityMap { get; private set; } = null!;

    public void Initialize()
    {
        AbilityByPawnMap = _AbilityConfigs.Abilities.ToLookup(ability => ability.OwnerGameId, ability => ability.GameId);
        PawnByAbilityMap = _AbilityConfigs.Abilities.ToDictionary(ability => ability.GameId, ability => ability.OwnerGameId);
    }

    /// <summary>Spends a charge, if there is one.</summary>
    public bool TryUseAbility(AbilityActivationData data)
    {
        if (!_AmmunitionService.HaveAmmunition(data.AbilityGameId))
            return false;

        _AmmunitionService.SpendAmmunition(data.AbilityGameId);
        return true;
    }
}

sealed class ActivateAbilityMessageHandler : BattleMessageHandler<AbilityActivateMessage>
{
    [Dependency] readonly AbilityService _AbilityService = null!;

    protected override bool IsAllowed(AbilityActivateMessage message) =>
        SenderCommanded(message.Data.AbilityGameId, message.Data.ActivationTimestamp) && SenderIsWithinLimit();

    protected override void Handle(AbilityActivateMessage message)
    {
        if (_AbilityService.TryUseAbility(message.Data))
            Relay(new AbilityActivateMessageResponse { Data = message.Data }, reliable: true);
    }
}
