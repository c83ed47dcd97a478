using Quill.Protocol;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hud.Hull;

/// <summary>The row above the hull, with a plate for each kind of status effect.</summary>
public sealed class StatusEffectsPanelSettings : Widget, ISceneSetting
{
    public StatusEffectsPanelSettings(IElement panel)
    {
        panel.Add(this);
        Container = HealthBarPanelSettings.BuildPlace(panel).Row(8);
        panel.FollowWidth(isNarrow =>
        {
            // On a narrow screen the abilities are between it and the hull, and the weapons are close.
            if (isNarrow)
                Container.At(Anchor.TopLeft, -110, -124, Anchor.BottomLeft);
            else
                Container.At(Anchor.TopLeft, 0, -12, Anchor.BottomLeft);
        });

        var types = Enum.GetValues<StatusEffectType>().Where(type => type is not StatusEffectType.None);
        var views = types.Select(type => new StatusEffectUIView(Container, type));
        Views = [.. views];
    }

    public IReadOnlyList<StatusEffectUIView> Views { get; }
    public RectTransform Container { get; }
}

/// <summary>One kind of status effect: its name, how often it applies, and a bar for the time that it has left.</summary>
public sealed class StatusEffectUIView : Widget
{
    readonly Text _StackCount;
    readonly Bar _ProgressBar;

    public StatusEffectUIView(IElement parent, StatusEffectType type)
    {
        var (icon, color) = GameIcons.Of(type);
        Type = type;
        parent.Plate(Palette.Ink900.WithAlpha(0.8f), Metrics.ButtonCorner).Bordered(color.WithAlpha(0.7f), 1.5f)
            .Sized(0, 44).AsRow(7, new Insets(9, 0, 13, 4)).Named($"{type}").Shown(false).Add(this);
        this.Icon(icon, 24, color);
        this.Label("", TextStyle.Label).Says($"Game/StatusEffect/{type}");
        _StackCount = this.Label("", TextStyle.Figure(14));
        _ProgressBar = this.Bar(color, 4).Along(Anchor.Bottom, 4, 4, margin: 9);
        _ProgressBar.RectTransform.IgnoresLayout = true;
    }

    public StatusEffectType Type { get; }
    public float Progress => _ProgressBar.Value;

    /// <summary>Hidden while there are no stacks.</summary>
    public void UpdateProgress(float shareLeft, int stacks)
    {
        this.Shown(stacks > 0);
        _ProgressBar.Value = shareLeft;
        _StackCount.Shown(stacks > 1).Write($"×{stacks}");
    }
}
