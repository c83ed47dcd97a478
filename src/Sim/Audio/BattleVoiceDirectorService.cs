using System.Collections;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Toolbox;
using Zeph.Items.Stats;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Audio;

/// <summary>Chooses what the announcer says about the unit that the player controls.</summary>
public sealed class BattleVoiceDirectorService : AudioDirectorService
{
    /// <summary>Seconds after which a fanfare, or the blast of the player's ship, has become faint enough for a line.</summary>
    const float StartFanfareSeconds = 2.5f, ResultFanfareSeconds = 4.5f, ShipBlastSeconds = 1;

    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly GameIdCheckerService _GameIdCheckerService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly World _World = null!;

    uint _ControlledEntityId;
    Entity _ControlledEntity;

    enum UnitClass { None, Ship, Escort, Helicopter, Aircraft, Landing }

    /// <summary>An escort needs the same warnings as a ship.</summary>
    bool ControlsShip => ClassOf(_ControlledEntityId) is UnitClass.Ship or UnitClass.Escort;

    /// <summary>A unit has taken off. Its kind is known only once it has been spawned, at the end of the frame.</summary>
    public void LaunchShoot(uint pawnId) => _VantorEventProvider.Start(AnnounceLaunch(pawnId));

    protected override void SubscribeOnSignals()
    {
        Listen<LocalPlayerControlChangedSignal>(signal => (_ControlledEntityId, _ControlledEntity) = signal);
        Listen<CantPlaySignal>(_ => _VoiceSoundService.StopVoices());
        Listen<FinishBattleSignal>(_ => OnSettled());
        Listen<DamageSignal>(OnDamage);
        Listen<StartMatchSignal>(OnStart);
        Say<DiveSignal>(OfDive);
        Say<HelicopterLandingStartedSignal>(landing => IsOwn(landing.TroopsId) ? "start_landing_voice" : "");
        Say<LandingStopSignal>(OfLanding);
        Say<AddStatusEffectSignal>(OfStatusEffect);
        Say<LaunchKamikazeMessageData>(OfKamikaze);
        Say<KillSignal>(OfKill);
        Say<CollisionDeadPawnSignal>(OfCrash);
        Say<SelectSocketGroupSignal>(OfSelection);
        Say<LaunchWeaponSignal>(OfLaunch);
        Say<DetectPawnSignal>(OfDetection);
        Say<DetectTorpedoProjectileSignal>(_ => ControlsShip ? "detect_enemy_torpedo_voice" : "");
        Say<DetectProjectileSignal>(_ => ControlsShip ? "detect_enemy_missile_voice" : "");
    }

    /// <param name="line">The empty name says nothing.</param>
    void Say<TSignal>(Func<TSignal, string> line) => Listen<TSignal>(signal => _VoiceSoundService.AddVoiceToQueue(line(signal)));

    void OnStart(StartMatchSignal start)
    {
        if (!start.IsNow)
            return;
        _VoiceSoundService.KeepSilent(StartFanfareSeconds);
        _VoiceSoundService.AddVoiceToQueue("start_battle_voice");
    }

    /// <summary>A player without a ship may still have aircraft and troops out, so only the end of the match tells who has won.</summary>
    void OnSettled()
    {
        if (_GameStateService.CurrentGameState is GameState.Finished)
            _VoiceSoundService.StopVoices();
        Listen<GameEndSignal>(_ => OnEnd());
    }

    void OnEnd()
    {
        _VoiceSoundService.StopVoices();

        // The world runs on behind the result, but what is lost there no longer matters. For a player who leaves early the match goes on.
        if (_GameStateService.CurrentGameState is GameState.Finished)
            SignalBus.UnSubscribeFromAll(this);

        var result = _GameStateService.ResultFor(_TeamService.GetPlayerTeam(_PlayerIdsService.LocalShortPlayerId));
        string line = result switch
        {
            MatchResult.Win => "victory_voice",
            MatchResult.Defeat => "lose_voice",
            _ => "",
        };
        _VantorEventProvider.Start(AnnounceResult(line));
    }

    /// <param name="id">Of a unit, or of one of its weapons or shots.</param>
    bool IsControlled(uint id) => _ControlledEntityId != 0 && id.GetPawnId() == _ControlledEntityId;

    bool IsOwn(uint id) => _PlayerIdsService.IsLocal(id.GetShortPlayerId());

    PawnSubtype SubtypeOf(uint id) => _GameIdCheckerService.GetPawnSubType(id.GetPawnId());

    UnitClass ClassOf(uint id) => SubtypeOf(id) switch
    {
        PawnSubtype.None => UnitClass.None,
        <= PawnSubtype.WingShip or PawnSubtype.Hovercraft => UnitClass.Ship,
        >= PawnSubtype.SupportSatellite => UnitClass.Escort,
        PawnSubtype.Helicopter or PawnSubtype.TransportHelicopter => UnitClass.Helicopter,
        >= PawnSubtype.LandingArtillery and <= PawnSubtype.LandingRadio => UnitClass.Landing,
        _ => UnitClass.Aircraft,
    };

    string OfDive(DiveSignal dive) => dive switch
    {
        _ when dive.Entity != _ControlledEntity => "",
        { HasDived: true } => "resurface_sub_voice",
        _ => "dive_sub_voice",
    };

    string OfLanding(LandingStopSignal stop) =>
        _World.TryGet(stop.Entity, out GameEntityId id) && IsOwn(id.Id) ? "end_landing_voice" : "";

    string OfStatusEffect(AddStatusEffectSignal effect) => effect.StatusEffectType switch
    {
        _ when ClassOf(effect.TargetId) is not (UnitClass.Ship or UnitClass.Escort) => "",
        StatusEffectType.Fire when IsControlled(effect.SourceId) => "fire_enemy_voice",
        StatusEffectType.Sink when IsControlled(effect.SourceId) => "flood_enemy_voice",
        StatusEffectType.Fire when IsControlled(effect.TargetId) => "fire_ship_voice",
        StatusEffectType.Sink when IsControlled(effect.TargetId) => "flood_ship_voice",
        _ => "",
    };

    string OfKamikaze(LaunchKamikazeMessageData launch) => SubtypeOf(launch.SourceId) switch
    {
        _ when launch.KamikazeId != _ControlledEntityId => "",
        PawnSubtype.PlaneDrone => "use_kamikaze_drone_voice",
        _ => "use_kamikaze_fighter_voice",
    };

    string OfDetection(DetectPawnSignal detected) => ClassOf(detected.GameId) switch
    {
        UnitClass.Ship or UnitClass.Escort => "detect_enemy_ship_voice",
        UnitClass.Helicopter => "detect_enemy_helicopter_voice",
        UnitClass.Aircraft => "detect_enemy_aircraft_voice",
        _ => "",
    };

    string OfKill(KillSignal kill)
    {
        // A player who returns to a battle is told at once of everything lost meanwhile, before they have their ship.
        var (victim, dealer) = kill;
        if (victim == dealer || _ControlledEntityId == 0)
            return "";
        if (!_GameIdCheckerService.IsPawn(victim))
            return IsControlled(dealer) ? "kill_enemy_missile_voice" : "";

        var victimClass = ClassOf(victim);
        bool isOurs = victim.GetShortPlayerId() == _ControlledEntityId.GetShortPlayerId();
        if (victimClass is UnitClass.None or UnitClass.Landing or UnitClass.Escort)
            return "";
        if (isOurs && victimClass == UnitClass.Ship)
        {
            SayAtOnce("ship_death_voice");
            _VoiceSoundService.KeepSilent(ShipBlastSeconds);
            return "";
        }

        if (isOurs && IsLossOf(victim))
            return SayAtOnce("lost_aircraft_voice");

        return victimClass switch
        {
            _ when !IsControlled(dealer) => "",
            UnitClass.Ship => "kill_enemy_ship_voice",
            UnitClass.Helicopter => "kill_enemy_helicopter_voice",
            _ => "kill_aircraft_voice",
        };
    }

    /// <summary>
    /// An aircraft that flies into land or sea is its own killer, as is one that the room takes back on board: only the crash tells them
    /// apart. An aircraft without health has been announced already: it is a falling wreck, or the room has yet to learn of its death.
    /// </summary>
    string OfCrash(CollisionDeadPawnSignal crash)
    {
        bool isLoss = _World.TryGet(crash.Entity, out HealthData health) && health.RawHealth > 0 && !_World.Has<KamikazeTag>(crash.Entity)
            && _World.TryGet(crash.Entity, out GameEntityId pawn)
            && IsOwn(pawn.Id) && IsLossOf(pawn.Id);
        return isLoss ? SayAtOnce("lost_aircraft_voice") : "";
    }

    /// <summary>Drones do not count, since they are meant to be lost.</summary>
    bool IsLossOf(uint aircraft) => SubtypeOf(aircraft) != PawnSubtype.PlaneDrone && _SquadronInfoService.IsSquadronMember(aircraft);

    string SayAtOnce(string line)
    {
        _VoiceSoundService.AddVoiceToQueue(line, isUrgent: true);
        return "";
    }

    void OnDamage(DamageSignal damage)
    {
        if (!_GameIdCheckerService.IsPawn(damage.TargetId) || (IsControlled(damage.TargetId) && !ControlsShip))
            return;
        if (IsControlled(damage.TargetId))
        {
            _VoiceSoundService.AddVoiceToQueue("ship_damage_voice");
            if (damage.IsCrit)
                _VoiceSoundService.AddVoiceToQueue("crit_ship_voice");
        }

        if (damage.IsCrit && IsControlled(damage.SourceId))
            _VoiceSoundService.AddVoiceToQueue("crit_shot_enemy_voice");
    }

    string OfSelection(SelectSocketGroupSignal selected)
    {
        var weapon = _World.FirstWeaponOf(selected.SocketGroupEntity);
        if (!IsControlled(selected.PawnGameId)
            || !_World.TryGet(selected.SocketGroupEntity, out WeaponGroupStatusData group)
            || group.Status is WeaponStatus.Reloading or WeaponStatus.NoAmmo or WeaponStatus.Inactive or WeaponStatus.Active
            || (_World.IsUnderWater(_ControlledEntity) && !_World.Has<UnderwaterFireTag>(weapon))
            || !_World.TryGet(weapon, out SpriteData sprite)
            || !_StatsService.TryGetItemSubtype(sprite.ItemId, out var subtype))
            return "";

        return subtype switch
        {
            ItemSubtype.Helicopter => "select_helicopter_voice",
            ItemSubtype.Fighter => "select_aircraft_voice",
            ItemSubtype.Turret or ItemSubtype.Cannon => "select_cannon_voice",
            ItemSubtype.Mortar => "select_bomber_voice",
            ItemSubtype.Torpedo => "select_torpedo_voice",
            ItemSubtype.GuidedMissile or ItemSubtype.StrategicMissile when ControlsShip => "select_missile_voice",
            _ => "",
        };
    }

    string OfLaunch(LaunchWeaponSignal launch)
    {
        if (launch.Owner != _ControlledEntity)
            return "";
        if (_World.Has<StraightLandingTag>(launch.Entity))
            return "start_landing_voice";
        var weapon = _World.FirstWeaponOf(launch.Entity);
        if (_World.Has<RocketLauncherTag>(weapon) && _World.Has<MainPawnTag>(launch.Owner))
            return "launch_missile_voice";
        return _World.Has<UnguidedTorpedoLauncherTag>(weapon) ? "launch_torpedo_voice" : "";
    }

    /// <summary>The loss that has decided the match is reported without waiting for the fanfare.</summary>
    IEnumerator AnnounceResult(string line)
    {
        yield return Wait.Seconds(ResultFanfareSeconds);
        _VoiceSoundService.AddVoiceToQueue(line);
    }

    IEnumerator AnnounceLaunch(uint pawnId)
    {
        yield return Wait.EndOfFrame;
        _VoiceSoundService.AddVoiceToQueue(SubtypeOf(pawnId) switch
        {
            PawnSubtype.Helicopter or PawnSubtype.TransportHelicopter => "launch_helicopter_voice",
            PawnSubtype.Fighter => "launch_fighter_voice",
            PawnSubtype.Bomber or PawnSubtype.StealthFighter or PawnSubtype.StealthBomber => "launch_aircraft_voice",
            PawnSubtype.PlaneDrone => "launch_drone_voice",
            _ => "",
        });
    }
}
