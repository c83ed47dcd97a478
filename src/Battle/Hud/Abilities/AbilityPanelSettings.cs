/*
 * Builds a row of hidden ability buttons, one for each index below BattleActions.AbilityCount, and
 * places the row according to whether the panel is narrow.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Abilities;

/// <summary>The row of ability buttons: beside the hull, or above it on a narrow screen.</summary>
public sealed class AbilityPanelSettings : Widget, ISceneSetting
{
    public AbilityPanelSettings(IElement panel)
    {
        panel.Add(this);
        AbilityGroup = panel.Row(11);
        panel.FollowWidth(isNarrow =>
        {
            if (isNarrow)
                AbilityGroup.At(Anchor.Bottom, 320, 164, Anchor.BottomRight);
            else
                AbilityGroup.At(Anchor.Bottom, 198, 56, Anchor.BottomLeft);
        });
        AbilityGroupButtons = [.. Enumerable.Range(0, BattleActions.AbilityCount).Select(index => BuildButton(AbilityGroup, index))];
    }

    public IReadOnlyList<AbilityButton> AbilityGroupButtons { get; }
    public RectTransform AbilityGroup { get; }

    /// <summary>
    /// The index ties a button's place in the list to its action; LocalAbilityUIService relies on
    /// this when it pairs them by position. Buttons start hidden because a unit may have fewer
    /// abilities.
    /// </summary>
    static AbilityButton BuildButton(IElement row, int index)
    {
        var button = new AbilityButton(row, BattleActions.Ability(index)).Shown(false);
        button.Button.ClickedBy(BattleActions.Ability(index));
        return button;
    }
}
