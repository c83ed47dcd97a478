using Quill.Referee.Flow;
using Quill.Referee.Pawns;

namespace Quill.Referee.Players;

/// <summary>Remembers what otherwise only a player's own game counts, and tells it to them when they come back.</summary>
public sealed class DeedsService : IService
{
    const byte Channel = 1;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;
    [Dependency] readonly IPlayersConnectionService _Connections = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;

    readonly Dictionary<uint, float> _Dealt = [];
    readonly Dictionary<(byte Player, StatusEffectType Type), int> _Effects = [];
    readonly Dictionary<byte, int> _Crits = [];
    readonly Dictionary<uint, int> _AbilityUses = [];

    public void Initialize()
    {
        _SignalBus.Subscribe<ConnectPlayerSignal>(signal => WelcomeBack(signal.PlayerId), this);
        _SignalBus.Subscribe<PlayerRevivedSignal>(signal => WelcomeBack(signal.PlayerId), this);
    }

    public void AddDamage(uint sourceGameId, float damage)
    {
        uint source = sourceGameId.GetWeaponId();
        _Dealt[source] = _Dealt.GetValueOrDefault(source) + damage;
    }

    public void AddEffect(uint sourceGameId, StatusEffectType type)
    {
        var key = (sourceGameId.GetShortPlayerId(), type);
        _Effects[key] = _Effects.GetValueOrDefault(key) + 1;
    }

    public void AddCrit(uint sourceGameId)
    {
        byte player = sourceGameId.GetShortPlayerId();
        _Crits[player] = _Crits.GetValueOrDefault(player) + 1;
    }

    public void AddAbilityUse(AbilityActivationData use) => _AbilityUses[use.AbilityGameId] = use.ActivationTimestamp;

    void WelcomeBack(string playerId)
    {
        if (_GameStateService.CurrentGameState != GameState.InProgress)
            return;

        byte player = _PlayerIdsService.GetShortPlayerId(playerId);
        var abilities = _AbilityConfigs.Abilities
            .Where(ability => ability.OwnerGameId.GetShortPlayerId() == player && _PawnService.IsShip(ability.OwnerGameId));
        var message = new WelcomeBackMessage
        {
            Dealt =
            [
                .. from source in _Dealt
                   where source.Key.GetShortPlayerId() == player
                   select new DealtDamage { SourceId = source.Key, Amount = source.Value },
            ],
            Fires = _Effects.GetValueOrDefault((player, StatusEffectType.Fire)),
            Leaks = _Effects.GetValueOrDefault((player, StatusEffectType.Sink)),
            Crits = _Crits.GetValueOrDefault(player),
            AbilityUses = [.. abilities.Select(ability => new AbilityActivationData
            {
                AbilityGameId = ability.GameId,
                ActivationTimestamp = _AbilityUses.GetValueOrDefault(ability.GameId, _GameStateService.GameStartTimestamp),
            })],
        };
        _MessageBroadcaster.BroadcastMessage(message, [_Connections.PlayerActorNr(playerId)], reliable: true, Channel);
    }
}
