using Quill.Localization;
using Quill.Toolbox;
using TamberLib.Progress.Battles;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Social.Profiles;

/// <summary>A figure with its name below it.</summary>
public sealed class ProfileStatsView : Widget
{
    const float LabelHeight = 20;

    public required Text Value { get; init; }
    public required Text Label { get; init; }

    public static ProfileStatsView Build(IElement parent, float figureSize)
    {
        // All figures in a row are equally wide, whatever they hold.
        var column = parent.Column(2).Sized(1, 0).Grow();
        return column.Add(new ProfileStatsView
        {
            Value = column.Label("", TextStyle.Figure(figureSize)),
            Label = column.Label("", TextStyle.Small, Palette.TextMid).Sized(0, LabelHeight)
                .With(text => text.Overflow = TextOverflow.Shrink),
        });
    }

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

    const int Figures = 4;

    public static IReadOnlyList<string> MainStats { get; } = ["Battles", "Kills", "AllDamage", "MaxDamage"];
    public static IReadOnlyList<string> ShipsStats { get; } = ["Battles", "KillDeathRatio", "Efficiency", "AvgDamage"];

    public List<ProfileStatsView> StatContainers { get; } = [];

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

    static string Decimals(decimal value, string format) => value.ToString(format, App.Current.Interface.Numbers);

    public virtual void ApplyStats(ShipStatistics statistics, IReadOnlyList<string> keys)
    {
        foreach (var (view, key) in StatContainers.Zip(keys))
            view.SetStat(Constants.Profile.GetProfileStatsKey(key), Format(statistics, key));
    }

    protected void BuildFigures(IElement row, float figureSize)
    {
        for (int i = 0; i < Figures; i++)
            StatContainers.Add(ProfileStatsView.Build(row, figureSize));
    }
}

/// <summary>The figures of all ships together, beside the share of battles won.</summary>
public sealed class GlobalStatisticBlock : StatisticBlock
{
    const float WheelDiameter = 132, WheelThickness = 14;

    UpgradeWheelWidget _WinrateWheel = null!;

    public Text Winrate { get; private set; } = null!;

    public static GlobalStatisticBlock Build(IElement parent)
    {
        var block = parent.Panel().AsRow(32, 24).Named("statistics").Add(new GlobalStatisticBlock());
        var wheel = block.Box("win rate").Sized(WheelDiameter);
        block._WinrateWheel = new UpgradeWheelWidget(wheel, WheelDiameter, WheelThickness, (Palette.Good, null), (Palette.Ink600, null));
        var words = wheel.Column(0, across: Align.Center).At(Anchor.Center);
        block.Winrate = words.Label("", TextStyle.Figure(28));
        words.Label("", TextStyle.Small, Palette.TextMid).Says("Profile/Winrate");
        block.BuildFigures(block.Row(12).Grow(), figureSize: 32);
        return block;
    }

    public override void ApplyStats(ShipStatistics statistics, IReadOnlyList<string> keys)
    {
        base.ApplyStats(statistics, keys);
        float rate = statistics.Battles > 0 ? (float)statistics.Wins / statistics.Battles : 0;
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
    public required Icon Logo { get; init; }
    public required ProfileStatsView Figure { get; init; }

    public static AchievementStatBlock Build(IElement line)
    {
        var row = line.Row(12).Sized(1, 0).Grow();
        var logo = row.Plate(Palette.Ink700.WithAlpha(0.7f), Metrics.IconButtonCorner).Sized(48).Icon("", 28);
        return row.Add(new AchievementStatBlock { Logo = logo, Figure = ProfileStatsView.Build(row, figureSize: 20) });
    }

    public void Setup(AchievementType type, int value)
    {
        (Logo.IconName, Logo.Color) = GameIcons.Of(type);
        Figure.SetStat(Constants.SharedStringKeys.GetAchievementKey(type), value.ToSpacedString());
    }
}

/// <summary>A row of two achievements.</summary>
public sealed class AchievementLine : Widget
{
    public const int Length = 2;

    public static AchievementLine Build(IElement parent) => parent.Row(12).Add(new AchievementLine());
}
