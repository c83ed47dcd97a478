/*
 * Turns ship statistics and achievement counts into labelled figures. A StatisticBlock subclass
 * creates its row of ProfileStatsView cells with BuildFigures in its constructor; ApplyStats later
 * pairs those cells with a list of keys, and Format turns each key into text. GlobalStatisticBlock
 * extends ApplyStats to set a win rate wheel as well. AchievementStatBlock uses the same kind of
 * cell beside an icon, outside that path.
 */
using Quill.Localization;
using Quill.Toolbox;
using TamberLib.Progress.Battles;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Social.Profiles;

/// <summary>A figure with its name below it.</summary>
public sealed class ProfileStatsView : Widget
{
    const float LabelHeight = 20;

    public ProfileStatsView(IElement parent, float figureSize)
    {
        // All figures in a row are equally wide, whatever they hold.
        parent.Column(2).Sized(1, 0).Grow().Add(this);
        Value = this.Label("", TextStyle.Figure(figureSize));
        // The label's height is fixed, so a long name shrinks instead of pushing the figure out of
        // line with its neighbours.
        Label = this.Label("", TextStyle.Small, Palette.TextMid).Sized(0, LabelHeight)
            .With(text => text.Overflow = TextOverflow.Shrink);
    }

    public Text Value { get; }
    public Text Label { get; }

    /// <summary>
    /// The label takes a text key, while the value must already be formatted for display.
    /// </summary>
    public void SetStat(string labelKey, string value)
    {
        Label.Says(labelKey);
        Value.Value = value;
    }
}

/// <summary>A few figures out of a ship's statistics.</summary>
public abstract class StatisticBlock : ScreenWidget
{
    /// <summary>In place of a share or an average of no battles.</summary>
    protected const string NothingYet = "–";

    /// <summary>
    /// Equals the length of MainStats and ShipsStats, so each of their keys gets a cell.
    /// </summary>
    const int Figures = 4;

    /// <summary>
    /// The position of a key decides its cell. A key added here also needs a case in Format, which
    /// throws for one it does not know.
    /// </summary>
    public static IReadOnlyList<string> MainStats { get; } = ["Battles", "Kills", "AllDamage", "MaxDamage"];
    public static IReadOnlyList<string> ShipsStats { get; } = ["Battles", "KillDeathRatio", "Efficiency", "AvgDamage"];

    public List<ProfileStatsView> StatContainers { get; } = [];

    /// <summary>
    /// The first case must stay on top: it catches ratios, averages and the maximum when there are
    /// no battles, while plain totals still show zero. No deaths count as one, so 7 kills without a
    /// death give 7, and 7 kills with 3 deaths give 2.33; the cast to decimal keeps the fraction. A
    /// QualityAvg of 0.4567 becomes 45.67 before the percent text is put round it. Total and
    /// maximum damage lose their fraction, but the average is rounded, so 1234.6 counts as 1235.
    /// </summary>
    public static string Format(ShipStatistics ship, string key) => key switch
    {
        "KillDeathRatio" or "Efficiency" or "MaxDamage" or "AvgDamage" when ship.Battles == 0 => NothingYet,
        "Battles" => ship.Battles.ToCleverSymbolString(),
        "Kills" => ship.Kills.ToCleverSymbolString(),
        "KillDeathRatio" => Decimals((decimal)ship.Kills / Math.Max(1, ship.Deaths), "0.##"),
        "Efficiency" => LocalizationService.Current.Format("Menu/ItemInfo/Percent", Decimals(ship.QualityAvg * 100, "0.00")),
        "AllDamage" => ((long)ship.Damage).ToCleverSymbolString(),
        "MaxDamage" => ((long)ship.DamageMax).ToCleverSymbolString(),
        "AvgDamage" => ((long)MathF.Round((float)ship.DamageAvg)).ToCleverSymbolString(),
        _ => throw new ArgumentException($"There is no statistic '{key}'.", nameof(key)),
    };

    /// <summary>
    /// The decimal sign follows the interface's number format, not the culture of the thread.
    /// </summary>
    static string Decimals(decimal value, string format) => value.ToString(format, App.Current.Interface.Numbers);

    public virtual void ApplyStats(ShipStatistics statistics, IReadOnlyList<string> keys)
    {
        // Zip stops at the shorter side: surplus keys are ignored, and surplus cells keep the text
        // they had.
        foreach (var (view, key) in StatContainers.Zip(keys))
            view.SetStat(Constants.Profile.GetProfileStatsKey(key), Format(statistics, key));
    }

    /// <summary>
    /// To be called once, before ApplyStats. Without it there are no cells to fill, and a second
    /// call would add four more.
    /// </summary>
    protected void BuildFigures(IElement row, float figureSize)
    {
        for (int i = 0; i < Figures; i++)
            StatContainers.Add(new ProfileStatsView(row, figureSize));
    }
}

/// <summary>The figures of all ships together, beside the share of battles won.</summary>
public sealed class GlobalStatisticBlock : StatisticBlock
{
    const float WheelDiameter = 132, WheelThickness = 14;

    readonly UpgradeWheelWidget _WinrateWheel;

    public GlobalStatisticBlock(IElement parent)
    {
        parent.Panel().AsRow(32, 24).Named("statistics").Add(this);
        var wheel = this.Box("win rate").Sized(WheelDiameter).WithHint("Profile/Winrate/Text");
        _WinrateWheel = new UpgradeWheelWidget(wheel, WheelDiameter, WheelThickness, (Palette.Good, null), (Palette.Ink600, null));
        var words = wheel.Column(0, across: Align.Center).At(Anchor.Center);
        Winrate = words.Label("", TextStyle.Figure(28));
        words.Label("", TextStyle.Small, Palette.TextMid).Says("Profile/Winrate");
        BuildFigures(this.Row(12).Grow(), figureSize: 32);
    }

    public Text Winrate { get; }

    public override void ApplyStats(ShipStatistics statistics, IReadOnlyList<string> keys)
    {
        base.ApplyStats(statistics, keys);
        // The cast comes before the division, since whole numbers would give 0 for anything but a
        // full score. With 13 wins in 20 battles the rate is 0.65, the wheel gets 0.65 and 0.35,
        // and the text reads 65 with one decimal. Without battles the rate is set to 0 to avoid
        // dividing by zero, and the text is a dash.
        float rate = statistics.Battles > 0 ? (float)statistics.Wins / statistics.Battles : 0;
        // The order matches the colours given to the wheel in the constructor: wins first, then
        // the rest.
        _WinrateWheel.SetProbabilities([rate, 1 - rate], immediate: true);
        if (statistics.Battles > 0)
            Winrate.Write($"{rate * 100:0.0}");
        else
            Winrate.Value = NothingYet;
    }
}

/// <summary>How often the player has earned one achievement.</summary>
public sealed class AchievementStatBlock : Widget
{
    public AchievementStatBlock(IElement line)
    {
        line.Row(12).Sized(1, 0).Grow().Add(this);
        Logo = this.Plate(Palette.Ink700.WithAlpha(0.7f), Metrics.IconButtonCorner).Sized(48).Icon("", 28);
        Figure = new ProfileStatsView(this, figureSize: 20);
    }

    public Icon Logo { get; }
    public ProfileStatsView Figure { get; }

    public void Setup(AchievementType type, int value)
    {
        (Logo.IconName, Logo.Color) = GameIcons.Of(type);
        Figure.SetStat(Constants.SharedStringKeys.GetAchievementKey(type), value.ToSpacedString());
    }
}

/// <summary>A row of two achievements.</summary>
public sealed class AchievementLine : Widget
{
    /// <summary>
    /// The row does not enforce this number, so whoever fills it has to stop at two.
    /// </summary>
    public const int Length = 2;

    public AchievementLine(IElement parent) => parent.Row(12).Add(this);
}
