using Zeph.Hud.Desk;

namespace Zeph.Hud.Groups;

/// <summary>The buttons of one player's ship and squadrons, under the chart.</summary>
public abstract class ControlGroupPanelSettings : Widget, ISceneSetting
{
    public IReadOnlyList<ControlGroupButton> ControlGroupButtons { get; private set; } = [];

    public static T Build<T>(IElement panel) where T : ControlGroupPanelSettings, new()
    {
        var row = panel.Row(12).At(Anchor.TopRight, 40, 326);
        var buttons = Enumerable.Range(0, BattleActions.GroupCount)
            .Select(index => new ControlGroupButton(row, BattleActions.Group(index)));
        return row.Add(new T { ControlGroupButtons = [.. buttons] });
    }
}

/// <summary>The player's own groups.</summary>
public sealed class BattleControlGroupPanelSettings : ControlGroupPanelSettings;

/// <summary>The groups of the ally who is being watched.</summary>
public sealed class ObserverControlGroupPanelSettings : ControlGroupPanelSettings;
