using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Toolbox;
using Vantor.Sound;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Localization;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;

namespace Zeph.Audio;

/// <summary>
/// Each battle has another piece of music than the one before. A piece has two parts of the same length, which run side by side from the
/// start: the lower one always, the upper one as loud as the fight is hot. The end of the match cuts both off, with a sting for a victory or
/// a defeat.
/// </summary>
public sealed class BattleMusicService : AudioDirectorService
{
    const string UpperPart = "GameMusicIntense";
    const float BarSeconds = 2, RiseSeconds = 2, FallSeconds = 8, CutSeconds = 0.5f;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly TimeConfig _TimeConfig = null!;

    readonly MusicIntensity _Intensity = new();
    PlayingSound? _Lower, _Upper;
    LocalPlayerControlChangedSignal _Controlled;
    double _LastDamage = double.NegativeInfinity, _LastTorpedo = double.NegativeInfinity;
    int _Bar;
    float _Volume;

    static double Now => Clock.Current.RealTime;

    public void Begin()
    {
        _Lower = AudioService.PlayMusic(Constants.Audio.GameMusic);

        // Both parts of a piece have its number.
        string? number = _Lower?.Info.Name[Constants.Audio.GameMusic.Length..];
        _Upper = AudioService.ForcePlayMusic(UpperPart + number, forceSingle: true, rise: false);
        _Upper?.FadeTo(0, seconds: 0);
    }

    protected override void SubscribeOnSignals()
    {
        Listen<LocalPlayerControlChangedSignal>(signal => _Controlled = signal);
        Listen<DetectTorpedoProjectileSignal>(_ => _LastTorpedo = Now);
        Listen<DamageSignal>(OnDamage);

        // The match goes on for a player who has lost their ship.
        Listen<FinishBattleSignal>(_ => Listen<GameEndSignal>(_ => OnEnd()));
        _VantorEventProvider.OnUpdate += OnUpdate;
    }

    protected override void UnsubscribeOnSignals()
    {
        base.UnsubscribeOnSignals();
        _VantorEventProvider.OnUpdate -= OnUpdate;
        Stop(AudioService.FadeSeconds);
    }

    void OnDamage(DamageSignal damage)
    {
        if (damage.SourceId.GetPawnId() == _Controlled.NewControlledId || damage.TargetId == _Controlled.NewControlledId)
            _LastDamage = Now;
    }

    void OnEnd()
    {
        // A player who leaves after their loss sees the result while the others still fight.
        if (_GameStateService.CurrentGameState is not GameState.Finished)
            return;

        Stop(CutSeconds);
        var result = _GameStateService.ResultFor(_TeamService.GetPlayerTeam(_PlayerIdsService.LocalShortPlayerId));
        if (result is not MatchResult.Draw)
            AudioService.PlaySound2D(result is MatchResult.Win ? "sting_victory" : "sting_defeat", forceSingle: true);
    }

    void Stop(float seconds)
    {
        _Lower?.Stop(seconds);
        _Upper?.Stop(seconds);
        _Lower = _Upper = null;
    }

    /// <summary>Every change begins on a bar line.</summary>
    void OnUpdate()
    {
        if (_Upper is null)
            return;

        int bar = (int)(_Upper.Seconds / BarSeconds);
        if (bar == _Bar)
            return;
        _Bar = bar;
        _Intensity.Follow(ReadTension(), Now);
        if (_Intensity.Volume == _Volume)
            return;
        _Upper.FadeTo(_Intensity.Volume, _Intensity.Volume > _Volume ? RiseSeconds : FallSeconds);
        _Volume = _Intensity.Volume;
    }

    Tension ReadTension()
    {
        const float TorpedoWarningSeconds = 8;
        var unit = _Controlled.NewControlledEntity;
        bool lives = _World.IsLiving(unit);
        bool isHunted = _World.TryGet(unit, out ProjectileDangerAlertData danger) && danger.MissileDangers > 0;
        return new Tension(
            NearestEnemy: lives ? NearestEnemyOf(unit) : float.MaxValue,
            SecondsSinceDamage: Now - _LastDamage,
            IsMissileComing: lives && (isHunted || Now - _LastTorpedo < TorpedoWarningSeconds),
            Health: lives && _World.TryGet(unit, out HealthData health) ? health.PredictedHealth / health.MaxHealth : 1,
            SecondsLeft: _GameStateService.CurrentGameState is GameState.InProgress
                ? _TimeConfig.GameTime - _GameStateService.GetTimeWithStartGameInProgress()
                : float.MaxValue);
    }

    float NearestEnemyOf(Entity unit)
    {
        float nearest = float.MaxValue;
        if (!_World.Has<PossibleTarget>(unit))
            return nearest;
        var place = _World.PositionOf(unit);
        foreach (var seen in _World.Buffer<PossibleTarget>(unit))
        {
            bool isEnemyUnit = _World.TeamOf(seen.Entity) != _World.TeamOf(unit) && _World.Has<PawnTypeData>(seen.Entity);
            if (isEnemyUnit && _World.TryGet(seen.Entity, out WorldMatrix pose))
                nearest = Math.Min(nearest, Vector3.Distance(place, pose.Position));
        }

        return nearest;
    }
}
