using Quill.Protocol;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Hud.Hull;

/// <summary>The row above the hull, with one icon for each kind of status effect.</summary>
public sealed class StatusEffectsPanelSettings : Widget, ISceneSetting
{
    public required IReadOnlyList<StatusEffectUIView> Views { get; init; }
    public required RectTransform Container { get; init; }

    public static StatusEffectsPanelSettings Build(IElement panel)
    {
        var row = HealthBarPanelSettings.BuildPlace(panel).Row(8).At(Anchor.TopLeft, 0, -12, Anchor.BottomLeft);
        var types = Enum.GetValues<StatusEffectType>().Where(type => type is not StatusEffectType.None);
        var views = types.Select(type => new StatusEffectUIView(row, type));
        return panel.Add(new StatusEffectsPanelSettings { Container = row, Views = [.. views] });
    }
}

/// <summary>One kind of status effect: how often it applies, and a bar for the time that it has left.</summary>
public sealed class StatusEffectUIView : IElement
{
    readonly Icon _Icon;
    readonly Text _StackCount;
    readonly Bar _ProgressBar;

    public StatusEffectUIView(IElement parent, StatusEffectType type)
    {
        var (icon, color) = GameIcons.Of(type);
        Type = type;
        RectTransform = parent.Plate(Palette.Ink900.WithAlpha(0.8f), Metrics.ButtonCorner).Bordered(color.WithAlpha(0.7f), 1.5f)
            .Sized(58, 48).Named($"{type}").Shown(false).RectTransform;
        _Icon = this.Icon(icon, 26, color);
        _StackCount = this.Label("", TextStyle.Figure(14)).At(Anchor.TopRight, 4, 4);
        _ProgressBar = this.Bar(color, 4).Along(Anchor.Bottom, 4, 6, margin: 7);
    }

    public RectTransform RectTransform { get; }
    public StatusEffectType Type { get; }
    public float Progress => _ProgressBar.Value;

    /// <summary>Without a stack it is hidden.</summary>
    public void UpdateProgress(float shareLeft, int stacks)
    {
        this.Shown(stacks > 0);
        _ProgressBar.Value = shareLeft;
        _Icon.At(Anchor.Top, stacks > 1 ? -9 : 0, 7);
        _StackCount.Shown(stacks > 1).Write($"×{stacks}");
    }
}
