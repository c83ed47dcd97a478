using Zeph.Hud.Desk;

namespace Zeph.Hud.Groups;

/// <summary>The buttons of one player's ship and squadrons, under the chart.</summary>
public abstract class ControlGroupPanelSettings : Widget, ISceneSetting
{
    protected ControlGroupPanelSettings(IElement panel)
    {
        panel.Row(12).At(Anchor.TopRight, 40, 326).Add(this);
        var buttons = Enumerable.Range(0, BattleActions.GroupCount)
            .Select(index => new ControlGroupButton(this, BattleActions.Group(index)));
        ControlGroupButtons = [.. buttons];
    }

    public IReadOnlyList<ControlGroupButton> ControlGroupButtons { get; }
}

/// <summary>The player's own groups.</summary>
public sealed class BattleControlGroupPanelSettings(IElement panel) : ControlGroupPanelSettings(panel);

/// <summary>The groups of the ally who is being watched.</summary>
public sealed class ObserverControlGroupPanelSettings(IElement panel) : ControlGroupPanelSettings(panel);
