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

    Entity OwnEngine => _World.TryGet(_World.MainPawnOf(_PlayerIdsService.LocalShortPlayerId), out ShipControlsData controls)
        ? controls.Engine
        : Entity.Null;

    IEnumerable<Entity> OwnAbilities => _World.Each<AbilityTag, GameEntityId>().ToList()
        .Where(ability => _PlayerIdsService.IsLocal(_World.Get<GameEntityId>(ability).Id.GetShortPlayerId()));

    /// <summary>The diary from before this game was started; null unless it leads back to a battle.</summary>
    BattleDiary? Past => BattleDiary.Read(_GameServer.CurrentRoomName);

    /// <summary>
    /// Reads the diary first: the room's first message may be that the battle is over, and then the reward is worked out at once.
    /// </summary>
    public void Load()
    {
        if (Past is { } past)
            _DamageStatistics.Recall(past);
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
        ResumeCooldowns(past);
        if (_World.TryGet(spawn.Entity, out ShipControlsData controls))
            _World.Get<Engine>(controls.Engine).SelectedGear = past.SelectedGear;
    }

    void Begin()
    {
        _SignalBus.UnSubscribe<SpawnSignal>(this);
        _VantorEventProvider.OnUpdate += WriteIfDue;
    }

    /// <summary>The cooldowns have started from scratch with the new ship.</summary>
    void ResumeCooldowns(BattleDiary past)
    {
        float away = Maths.TicksBetween(past.Timestamp, Now).TicksToSeconds();
        foreach (var ability in OwnAbilities)
        {
            // With fewer charges, the ability has been used since, perhaps by the bot that stood in for the player, and nobody here knows
            // when.
            if (past.Abilities.TryGetValue(_World.Get<GameEntityId>(ability).Id, out var last)
                && _World.Get<AmmunitionData>(ability).AmmunitionCount >= last.Charges)
            {
                // An ability that was in use would have gone on, and cooled down only afterwards.
                var use = _World.Get<AbilityTimeSettingsData>(ability);
                ref var cooldown = ref _World.Get<RechargingData>(ability);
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
        string diary = JsonSerializer.Serialize(_DamageStatistics.WriteDiary() with
        {
            RoomName = _GameServer.CurrentRoomName,
            Timestamp = Now,
            HasBegun = _GameStateService.CurrentGameState is GameState.InProgress,
            SelectedGear = _World.TryGet(OwnEngine, out Engine engine) ? engine.SelectedGear : 0,
            Abilities = OwnAbilities.ToDictionary(ability => _World.Get<GameEntityId>(ability).Id, Describe),
        });
        string path = BattleDiary.FilePath;
        _Writing = App.Current.Workers.Run(() => Write(path, diary));
    }

    BattleDiary.Ability Describe(Entity ability) =>
        new(_World.SecondsToReady(ability), _World.Get<AmmunitionData>(ability).AmmunitionCount);
}
