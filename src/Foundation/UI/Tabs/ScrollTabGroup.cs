using Vantor.Interface;
using Zeph.Toolbox;

namespace Quill.UI.Tabs;

/// <summary>Tabs that are the sections of one long list: choosing one scrolls to it, and scrolling chooses the nearest.</summary>
public abstract class ScrollTabGroup : TabGroup
{
    const float Arrived = 0.001f;

    readonly OrderedDictionary<string, float> _Positions = [];
    float? _TargetScrollFraction;
    bool _IsMoving;

    public required ScrollView ScrollRect { get; init; }
    public float ScrollAnimationDamping { get; init; } = 1.5f;

    /// <summary>The point of the viewport with which a section lines up: 0 is its beginning, 1 its end.</summary>
    public float ViewportPivot { get; init; } = 0.5f;

    /// <summary>Added to the place of every section.</summary>
    public float TabOffset { get; init; }

    public IReadOnlyDictionary<string, float> NormalizedPositions => _Positions;

    /// <summary>0 for x, 1 for y.</summary>
    protected abstract int Axis { get; }

    /// <summary>Sets the section of a tab, which must be a child of the scrolled content.</summary>
    public T Section<T>(string tabId, T section) where T : IElement => section.With(_ => this[tabId].AddView(section, new SectionView()));

    /// <summary>Choosing the selected tab again scrolls back to it.</summary>
    public override void SetSelectedTab(string? tabId, bool immediate)
    {
        MarkTabSelected(tabId, immediate);
        ScrollToTab(tabId, immediate);
    }

    /// <summary>The focus ring comes along, or it would stay on something that has left the picture.</summary>
    public override void Step(int places)
    {
        base.Step(places);
        if (places != 0 && Layer.Focus.IsShown && SectionOf(this[SelectedTabId]) is { } section)
            Layer.Focus.Enter([section.RectTransform]);
    }

    public void ScrollToTab(string? tabId, bool immediate)
    {
        if (_Positions.Count == 0)
            return;
        float target = _Positions.TryGetValue(tabId ?? "", out float position) ? position : _Positions.GetAt(0).Value;
        _TargetScrollFraction = immediate ? null : target;
        if (immediate)
            MoveTo(target);
    }

    /// <summary>Call this whenever the sections have changed. A hidden tab gets no position.</summary>
    public void RecalculateNormalizedPositions()
    {
        ScrollRect.RectTransform.RebuildLayoutNow();
        _Positions.Clear();
        foreach (var tab in Switches.Where(tab => tab.Object.Active))
        {
            if (SectionOf(tab) is { } section)
                _Positions[tab.Id] = CalculateNormalizedPosition(section.RectTransform);
        }
    }

    public void InterruptScrollToTarget() => _TargetScrollFraction = null;

    protected override void OnCreated()
    {
        ScrollRect.Changed += OnScrolled;
        ScrollRect.Touched += InterruptScrollToTarget;
    }

    protected override void OnFrame()
    {
        if (_TargetScrollFraction is not { } target)
            return;
        MoveTo(Maths.Lerp(ScrollRect.NormalizedPosition[Axis], target, Maths.Clamp01(FrameSeconds * ScrollAnimationDamping)));
        if (ScrollRect.Range[Axis] == 0 || MathF.Abs(ScrollRect.NormalizedPosition[Axis] - target) < Arrived)
            _TargetScrollFraction = null;
    }

    static SectionView? SectionOf(TabSwitch tab) => tab.TabSwitchViews.OfType<SectionView>().FirstOrDefault();

    float CalculateNormalizedPosition(RectTransform section) => Axis == 0
        ? ScrollRect.GetHorizontalNormalizedPosition(section, ViewportPivot, targetElementScroll: 0, -TabOffset)
        : ScrollRect.GetVerticalNormalizedPosition(section, ViewportPivot, targetElementScroll: 0, -TabOffset);

    /// <summary>
    /// Scrolls without selecting a tab: near an end several sections share a position, and the nearest might be the wrong one.
    /// </summary>
    void MoveTo(float position)
    {
        _IsMoving = true;
        ScrollRect.NormalizedPosition = ScrollRect.NormalizedPosition.WithElement(Axis, position);
        _IsMoving = false;
    }

    void OnScrolled(Vector2 position)
    {
        if (!_IsMoving && _TargetScrollFraction is null && _Positions.Count > 0)
            MarkTabSelected(_Positions.MinBy(tab => MathF.Abs(tab.Value - position[Axis])).Key, immediate: false);
    }

    sealed class SectionView : TabSwitchView;
}

public sealed class VerticalScrollTabGroup : ScrollTabGroup
{
    protected override int Axis => 1;
}
