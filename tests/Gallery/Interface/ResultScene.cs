/*
 * Stages the result screen with sample data over a resting ship. OnCreated reads the options for
 * ship and result, fills the views of the ResultPanelSettings one by one and calls Present at the
 * end, when they have their content. The teams come from _Captains, which Row turns into the data
 * of one table line.
 */
using Quill.Protocol.Snapshots;
using TamberLib.Progress.Battles;
using Vantor.Interface;
using Zeph.Devices;
using Zeph.Gallery.Models;
using Zeph.Hud.Results;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Localization;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Gallery.Interface;

[GalleryScene("result", "the end of a battle, from the verdict to the new level; a click skips, --result Defeat or Draw changes it")]
sealed class ResultScene : SeaScene
{
    /// <summary>
    /// The first five are the player's team, with the player at index 0, and the last five the
    /// enemies. The hulls agree with the counts given to SetBattle: four allies are above zero and
    /// no enemy is.
    /// </summary>
    static readonly (string Name, string Ship, float Hull, int Damage, int Sunk, int Assists, int ShotDown)[] _Captains =
    [
        ("Northwind", "khelmarrow", 0.62f, 41_280, 2, 1, 3), ("CrimsonAlbatross", "sorvennar", 0.9f, 28_450, 1, 2, 0),
        ("Commodore_Wavemaker", "empyrant", 0.35f, 24_020, 1, 0, 6), ("Halyard", "tarrick", 0.12f, 17_800, 1, 1, 0),
        ("Bowline", "drakmoor", 0, 9_400, 0, 1, 1), ("Tern", "aurevanne", 0, 30_110, 1, 0, 4),
        ("Redwake", "ithrakar", 0, 26_400, 0, 1, 0), ("Gale", "halvgard", 0, 19_750, 0, 1, 2),
        ("Quiet", "noctaline", 0, 12_300, 0, 0, 0), ("Sandbar", "velnar", 0, 6_100, 0, 0, 0),
    ];

    /// <summary>The key caps read their keys from it.</summary>
    readonly InterfaceControls _Keys = new();

    /// <summary>
    /// The controls belong to this scene, so it disposes them when it goes.
    /// </summary>
    protected override void OnDestroyed() => _Keys.Dispose();

    protected override void OnCreated()
    {
        const int TeamSize = 5;
        Open(new Vector3(9, 5, -20), new Vector3(0, 3, 10), 42, "dusk");
        var ship = ShipRoster.Require(Option("--ship") ?? _Captains[0].Ship);
        // Parse is case-sensitive and throws on an unknown name, so the option must be spelled
        // like the enum's member.
        var result = Enum.Parse<MatchResult>(Option("--result") ?? "Win");
        Launch(ship, Vector3.Zero, heading: 20, speed: 0);

        var screen = new ResultPanelSettings(Ui.Screen("Result", parent: Object).Box().Stretch());
        // The numbers afloat are fixed and do not follow the chosen result.
        screen.ResultView.SetBattle("Saltgate Archipelago", TimeSpan.FromSeconds(506), alliesAfloat: 4, enemiesAfloat: 0);
        // The text is set for each result but shown for a defeat only. Index 5 is the first enemy,
        // "Tern".
        screen.ResultView.SunkBy.Shown(result is MatchResult.Defeat)
            .Says("Game/Observer/SunkBy", _Captains[TeamSize].Name, ShipRoster.Require(_Captains[TeamSize].Ship).Name);
        screen.ShipView.Setup(new ResultPlayerData(ship, 4.3f));
        screen.BattleQualityResultView.SetBattleQuality(0.69f, 1.25f, Enum.GetValues<BattleQualityType>());
        // The counts vary by type: the product is taken first, so type 4 gives 2 + 12 % 11 = 3.
        screen.PersonalResultView.Setup(
            _Captains[0].Damage,
            Enum.GetValues<AchievementType>().Select(type => new BattleAchievement { Type = type, Count = 2 + (int)type * 3 % 11 }),
            [
                new("currency_soft", 38_400), new("experience", 186), new("battle_pass_experience", 120), new("currency_upgrade", 62),
                new("currency_holiday", 12),
            ],
            "<icon=parts>\u00A030", "currency_holiday_christmas", isSettledEarly: result is MatchResult.Defeat);
        // Level 7 requires 60 * 7 = 420, and 310 + 186 = 496 passes that, so the sample reaches a
        // new level. The 186 repeats the experience among the rewards above.
        screen.LevelUpView.AddExp(level: 7, experience: 310, added: 186, requiredOf: level => 60 * level);
        screen.AlphaPlayers.Show(Enumerable.Range(0, TeamSize).Select(index => Row(index, index == 0 ? Side.Self : Side.Ally)));
        screen.BravoPlayers.Show(Enumerable.Range(TeamSize, TeamSize).Select(index => Row(index, Side.Enemy)));
        screen.AllowWatching(false);
        screen.ReturnPortTimerController.StartDescendingTimer(120);
        screen.Present(Verdict.Of(result, EndReason.TeamDead), isFirstTime: true);
    }

    /// <summary>
    /// Takes an index into _Captains, so both teams together must not exceed its ten entries.
    /// </summary>
    static ResultWidgetPlayerData Row(int index, Side side)
    {
        var (name, shipName, hull, damage, sunk, assists, shotDown) = _Captains[index];
        var ship = ShipRoster.Require(shipName);
        return new(name, side, ship.Name, ship.ClassIcon(), (float)ship.Definition.SourceRank, hull, damage, sunk, assists, shotDown);
    }
}
