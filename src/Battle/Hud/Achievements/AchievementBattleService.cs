/*
 * Feeds the achievement panel in two ways: Update passes on the total damage each frame, while
 * signals bring changed counts, ribbons and kills. ShowCounts compares the counts with a cache, so
 * only changed ones are written to their views. Update also sets _HasControlled, which decides
 * through TellsNews whether a change is announced or merely shown.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Signals;
using TamberLib.Progress.Battles;
using Zeph.Core;
using Zeph.Hud.Widgets;
using Zeph.Match;
using Zeph.Net;
using Zeph.UI;

namespace Zeph.Hud.Achievements;

/// <summary>Shows the damage that the player has dealt and their achievements, and announces each new one.</summary>
public sealed class AchievementBattleService : HudService
{
    [Dependency] readonly AchievementPanelSettings _Panel = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly PlayerBattleStatisticsService _PlayerBattleStatistics = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly IPlayerGameState _PlayerGameStatesService = null!;

    readonly Dictionary<AchievementType, int> _AchievementCache = [];
    readonly Dictionary<AchievementType, Text> _AchievementViews = [];

    bool _HasControlled;

    /// <summary>
    /// Anything before the player controls a unit is no news: they have come back to a battle. And who only watches has no panel that would
    /// explain the sound.
    /// </summary>
    bool TellsNews => _HasControlled && _PlayerGameStatesService.LocalCanPlay;

    protected override void OnLoad()
    {
        Listen<AchievementUpdateSignal>(_ => ShowCounts());
        Listen<LocalPlayerApplyAchievementSignal>(signal => ShowRibbon(signal.Type));
        Listen<KillAnalyzeSignal>(OnKill);
        // Fills in what was earned before loading. _HasControlled is still false here, so this
        // call fires no signal.
        ShowCounts();
    }

    protected override void Update()
    {
        // Once set, this stays true, so news keeps coming while the player controls nothing.
        _HasControlled |= !Controlled.IsNull;
        int total = (int)_DamageStatistics.GetPlayerTotalDamage(_PlayerIdsService.LocalShortPlayerId);
        _Panel.TotalDamage.SetTotalDamage(total, force: !TellsNews);
    }

    void ShowCounts()
    {
        bool isNew = false;
        foreach (var achievement in _PlayerBattleStatistics.GetAchievementsProgress(_PlayerIdsService.LocalShortPlayerId))
        {
            // A type that is not cached counts as 0, so an achievement with no progress gets no
            // counter. With 2 cached and 3 reported, the view changes to ×3.
            if (achievement.Count == _AchievementCache.GetValueOrDefault(achievement.Type))
                continue;
            isNew = true;
            _AchievementCache[achievement.Type] = achievement.Count;
            ViewOf(achievement.Type).Value = $"×{achievement.Count}";
        }

        if (isNew && TellsNews)
            SignalBus.FireSignal(new NewAchievementSignal());
    }

    /// <summary>
    /// Creates a counter the first time its type has a count to show, so counters are added in that
    /// order and later changes reuse them.
    /// </summary>
    Text ViewOf(AchievementType type)
    {
        if (_AchievementViews.TryGetValue(type, out var view))
            return view;
        var (icon, color) = GameIcons.Of(type);
        return _AchievementViews[type] = _Panel.AchievementHost.Counter(icon, color);
    }

    /// <summary>Leaves out sunk ships, which get a larger ribbon with the captain's name.</summary>
    void ShowRibbon(AchievementType type)
    {
        if (TellsNews && type is not AchievementType.ShipKills)
            _Panel.Ribbons.ShowRibbon(GameIcons.Of(type).Icon, $"Game/Ribbon/{type}", "", great: false);
    }

    /// <summary>
    /// A victim that is not among its owner's ships gets no ribbon here, even if the local player
    /// destroyed it.
    /// </summary>
    void OnKill(KillAnalyzeSignal kill)
    {
        var victim = _PlayerConfigs.Players[kill.VictimId.GetShortPlayerId()];
        if (TellsNews && _PlayerIdsService.IsLocal(kill.DealerId.GetShortPlayerId()) && victim.Ships.Contains(kill.VictimId))
            _Panel.Ribbons.ShowRibbon(GameIcons.Of(AchievementType.ShipKills).Icon, "Game/Ribbon/ShipKills", victim.Nickname, great: true);
    }
}
