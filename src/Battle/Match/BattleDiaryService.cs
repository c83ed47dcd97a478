using System.Text.Json;
using Quill.Net;
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Abilities;
using Zeph.Abilities.Use;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Match;

/// <summary>Keeps the player's diary of an online battle, and continues it when they come back to one.</summary>
public sealed class BattleDiaryService : ILoadableService, IUnloadableService
{
    const double WriteEverySeconds = 2;

    static readonly Query _Items = Query.All<RechargingData, AmmunitionData, GameEntityId>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;

    Operation? _Writing;
    double _NextWrite;

    int Now => _World.Singleton<ServerTime>().ServerTimestamp;

    Entity OwnShip => _World.MainPawnOf(_PlayerIdsService.LocalShortPlayerId);

    /// <summary>Abilities and weapons, each id once: the hoists of a squadron of transports share that of their troops.</summary>
    IEnumerable<Entity> OwnItems => _World.Each(_Items).ToList()
        .Where(item => _PlayerIdsService.IsLocal(IdOf(item).GetShortPlayerId()))
        .DistinctBy(IdOf);

    /// <summary>The diary from before this game was started; null unless it leads back to a battle.</summary>
    BattleDiary? Past => BattleDiary.Read(_GameServer.CurrentRoomName);

    /// <summary>
    /// Reads the diary first: the room's first message may be that the battle is over, and then the reward is worked out at once.
    /// </summary>
    public void Load()
    {
        if (Past is { } past)
            _DamageStatistics.Restore(past);
        _SignalBus.Subscribe<SpawnSignal>(OnSpawn, this);
        _SignalBus.Subscribe<GameReadySignal>(_ => Begin(), this);

        // A kill is written at once: challenges have counted it already, and would count it again if the room had to report it a second
        // time.
        _SignalBus.Subscribe<KillSignal>(_ => _NextWrite = 0, this);
    }

    public void Unload() => _VantorEventProvider.OnUpdate -= WriteIfDue;

    static void Write(string path, string diary)
    {
        try
        {
            SafeFile.WriteText(path, diary);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Once(LogLevel.Warning, "The diary of the battle cannot be written", exception);
        }
    }

    /// <summary>The ship is visible, and under way, some seconds before everything is ready.</summary>
    void OnSpawn(SpawnSignal spawn)
    {
        if (!_PlayerIdsService.IsLocal(spawn.ShortPlayerId) || Past is not { } past)
            return;
        float away = Maths.TicksBetween(past.Timestamp, Now).TicksToSeconds();
        ResumeCooldowns(past, away);
        if (_World.TryGet(spawn.Entity, out ShipControlsData controls))
            _World.Get<Engine>(controls.Engine).SelectedGear = past.SelectedGear;
        if (_World.Has<ShipDiveData>(spawn.Entity))
            ResumeDive(spawn.Entity, past, away);
    }

    void Begin()
    {
        _SignalBus.UnSubscribe<SpawnSignal>(this);
        _VantorEventProvider.OnUpdate += WriteIfDue;
    }

    void ResumeDive(Entity submarine, BattleDiary past, float away)
    {
        var air = _World.Get<OxygenData>(submarine);
        _World.ResumeDive(submarine, past.Dive, past.Air + away * (past.Dive ? -air.Rate : air.Recovery));
    }

    /// <summary>The new ship is loaded and ready.</summary>
    void ResumeCooldowns(BattleDiary past, float away)
    {
        foreach (var item in OwnItems)
        {
            // With fewer charges, the item has been used since, perhaps by the bot that stood in for the player, and nobody here knows when.
            if (past.Cooldowns.TryGetValue(IdOf(item), out var last) && _World.Get<AmmunitionData>(item).AmmunitionCount >= last.Charges)
            {
                // An ability that was in use would have gone on, and cooled down only afterwards.
                _World.TryGet(item, out AbilityTimeSettingsData use);
                ref var cooldown = ref _World.Get<RechargingData>(item);
                float longest = use.ActivationDelay + use.DurationOfApply + cooldown.RechargeCooldownTime;
                cooldown.RechargeTime = Maths.Clamp(last.SecondsToReady - away, 0, longest);
            }
        }
    }

    void WriteIfDue()
    {
        double now = Clock.Current.RealTime;
        if (now < _NextWrite || _Writing is { IsDone: false } || _World.IsDisposed)
            return;
        _NextWrite = now + WriteEverySeconds;
        var ship = OwnShip;
        string diary = JsonSerializer.Serialize(_DamageStatistics.WriteDiary() with
        {
            RoomName = _GameServer.CurrentRoomName,
            Timestamp = Now,
            HasBegun = _GameStateService.CurrentGameState is GameState.InProgress,
            SelectedGear = _World.TryGet(ship, out ShipControlsData controls) ? _World.Get<Engine>(controls.Engine).SelectedGear : 0,
            Dive = _World.TryGet(ship, out ShipDiveData diving) && diving.Dive,
            Air = _World.TryGet(ship, out OxygenData air) ? air.CurrentOxygen : 0,
            Cooldowns = OwnItems.ToDictionary(IdOf, Describe),
        });
        string path = BattleDiary.FilePath;
        _Writing = App.Current.Workers.Run(() => Write(path, diary));
    }

    uint IdOf(Entity item) => _World.Get<GameEntityId>(item).Id;

    BattleDiary.Cooldown Describe(Entity item) => new(_World.SecondsToReady(item), _World.Get<AmmunitionData>(item).AmmunitionCount);
}
