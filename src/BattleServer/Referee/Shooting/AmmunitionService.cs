namespace Quill.Referee.Shooting;

/// <summary>Counts the shots of weapons, the launches of squadrons and the charges of abilities. A negative count means no limit.</summary>
public sealed class AmmunitionService : IService, ISnapshotDataProvider<List<AmmunitionSnapshot>>
{
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly WeaponConfigs _WeaponConfigs = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;

    readonly Dictionary<uint, AmmunitionState> _PlayersAmmunition = [];
    ILookup<uint, uint> _WeaponByPawnMap = null!;

    public List<AmmunitionSnapshot> SnapshotData =>
    [
        .. _PlayersAmmunition.Select(entry => new AmmunitionSnapshot
        {
            GameEntityID = entry.Key,
            CurrentCount = entry.Value.CurrentCount,
            StartCount = entry.Value.StartCount,
        }),
    ];

    public void Initialize()
    {
        (uint GameId, int Count, uint Pawn)[] carried =
        [
            .. _SquadronConfig.Squadrons.Select(squadron => (squadron.GameId, squadron.AmmunitionCount, squadron.OwnerGameId)),
            .. _WeaponConfigs.Weapons.Select(weapon => (weapon.GameId, weapon.AmmunitionCount, weapon.OwnerGameId)),
            .. _AbilityConfigs.Abilities.Select(ability => (ability.GameId, ability.AmmunitionCount, ability.OwnerGameId)),
        ];
        foreach (var item in carried)
            _PlayersAmmunition.Add(item.GameId, new AmmunitionState(item.Count));
        _WeaponByPawnMap = carried.ToLookup(item => item.Pawn, item => item.GameId);
    }

    public bool HaveAmmunition(uint gameId) => GetAmmunitionCount(gameId) != 0;

    public int GetAmmunitionCount(uint gameId) => _PlayersAmmunition.GetValueOrDefault(gameId)?.CurrentCount ?? 0;

    public void SpendAmmunition(uint gameId)
    {
        if (_PlayersAmmunition.GetValueOrDefault(gameId) is { CurrentCount: > 0 } state)
            state.CurrentCount--;
    }

    public void RestoreWeaponAmmunition(uint weaponGameId)
    {
        if (_PlayersAmmunition.TryGetValue(weaponGameId, out var state))
            state.CurrentCount = state.StartCount;
    }

    public void RestorePawnAmmunition(uint pawnGameId)
    {
        foreach (uint weapon in _WeaponByPawnMap[pawnGameId])
            RestoreWeaponAmmunition(weapon);
    }

    sealed class AmmunitionState(int count)
    {
        public int CurrentCount { get; set; } = count;
        public int StartCount { get; } = count;
    }
}
