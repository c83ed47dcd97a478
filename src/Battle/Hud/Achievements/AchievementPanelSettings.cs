using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Achievements;

/// <summary>The player's record, at the top left: the damage dealt, a counter for each kind of success, and the latest news.</summary>
public sealed class AchievementPanelSettings : Widget, ISceneSetting
{
    public required TotalDamageWidget TotalDamage { get; init; }
    public required RectTransform AchievementHost { get; init; }
    public required RibbonColumn Ribbons { get; init; }

    public static AchievementPanelSettings Build(IElement panel)
    {
        var record = panel.Column(across: Align.Start).At(Anchor.TopLeft, 40, 130);
        record.SeaLabel("").Says("Game/Hud/Damage");
        return record.Add(new AchievementPanelSettings
        {
            TotalDamage = TotalDamageWidget.Build(record),
            AchievementHost = record.Row(-2, new Insets(0, 7, 0, 16)),
            Ribbons = record.Column(6, across: Align.Start).Add(new RibbonColumn()),
        });
    }
}
