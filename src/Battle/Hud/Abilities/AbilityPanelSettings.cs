using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Abilities;

/// <summary>The row of ability buttons: beside the hull, or above it on a narrow screen.</summary>
public sealed class AbilityPanelSettings : Widget, ISceneSetting
{
    public required IReadOnlyList<AbilityButton> AbilityGroupButtons { get; init; }
    public required RectTransform AbilityGroup { get; init; }

    public static AbilityPanelSettings Build(IElement panel)
    {
        var row = panel.Row(11);
        panel.FollowWidth(isNarrow =>
        {
            if (isNarrow)
                row.At(Anchor.Bottom, 320, 164, Anchor.BottomRight);
            else
                row.At(Anchor.Bottom, 198, 56, Anchor.BottomLeft);
        });
        return panel.Add(new AbilityPanelSettings
        {
            AbilityGroup = row,
            AbilityGroupButtons = [.. Enumerable.Range(0, BattleActions.AbilityCount).Select(index => BuildButton(row, index))],
        });
    }

    static AbilityButton BuildButton(IElement row, int index)
    {
        var button = new AbilityButton(row, BattleActions.Ability(index)).Shown(false);
        button.Button.ClickedBy(BattleActions.Ability(index));
        return button;
    }
}
