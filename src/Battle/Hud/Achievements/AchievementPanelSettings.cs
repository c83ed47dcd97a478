using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Achievements;

/// <summary>The player's record, at the top left: the damage dealt, a counter for each kind of success, and the latest news.</summary>
public sealed class AchievementPanelSettings : Widget, ISceneSetting
{
    public AchievementPanelSettings(IElement panel)
    {
        panel.Column(across: Align.Start).At(Anchor.TopLeft, 40, 130).Add(this);
        this.SeaLabel("").Says("Game/Hud/Damage");
        TotalDamage = new TotalDamageWidget(this);
        AchievementHost = this.Row(-2, new Insets(0, 7, 0, 16));
        Ribbons = this.Column(6, across: Align.Start).Add(new RibbonColumn());
    }

    public TotalDamageWidget TotalDamage { get; }
    public RectTransform AchievementHost { get; }
    public RibbonColumn Ribbons { get; }
}
