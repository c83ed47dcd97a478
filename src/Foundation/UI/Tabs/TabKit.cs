using Quill.UI.Interpolators;
using Vantor.Interface;
using Zeph.Localization;

namespace Quill.UI.Tabs;

/// <summary>Tab groups in the house style.</summary>
public static class TabKit
{
    /// <summary>A row of tabs with a sliding mark; the first tab is the default.</summary>
    /// <param name="keyPrefix">Followed by a tab's id, this is the key of the tab's caption.</param>
    public static TabGroup TabStrip(this IElement parent, string keyPrefix, params string[] ids) =>
        parent.TabStrip(new TabGroup(), keyPrefix, ids);

    /// <inheritdoc cref="TabStrip(IElement, string, string[])"/>
    public static T TabStrip<T>(this IElement parent, T group, string keyPrefix, params string[] ids) where T : TabGroup
    {
        parent.Row(8, across: Align.Stretch).Sized(0, 48).Named("tabs").Add(group);
        group.DefaultTabId ??= ids.FirstOrDefault();
        group.Divider().Along(Anchor.Bottom, 1);
        foreach (string id in ids)
        {
            var row = group.Row(8, new Insets(32, 0, 32, 4)).Named(id);
            var caption = row.Label("", TextStyle.Row).Says(keyPrefix + id);
            group.Tab(row, id, Metrics.KeyCorner, lit => caption.Color = Color.Lerp(Palette.TextMid, Palette.TextHi, lit.Either));
        }
        group.Mark(narrower: 28);
        return group;
    }

    /// <summary>Makes an element a button that selects a new tab, and repaints it whenever its state changes.</summary>
    public static TabSwitch Tab(this TabGroup group, IElement element, string id, Contour focusRing, Action<TabLight> paint)
    {
        var light = new TabLight();
        var tab = group.AddSwitch(element, id);
        element.Add(new Button()).WithFocusRing(focusRing).Look += state => Repaint(light with { Hover = state.Hover });
        tab.AddView(element, new ButtonTabSwitcher());

        var painter = new Painter(selected => Repaint(light with { Selected = selected }));
        var driver = element.DrivenBy(new UICurveInterpolatorDriver { TransitionTime = Motion.Toggle }, painter);
        tab.AddView(element, new InterpolatorTabView { InterpolatorDriver = driver });
        return tab;

        void Repaint(TabLight changed)
        {
            light = changed;
            paint(light);
        }
    }

    /// <summary>The slanted bar under the selected tab.</summary>
    public static TabGroupSelectionMark Mark(this TabGroup group, float narrower)
    {
        var bar = group.Plate(Palette.Signal, Contour.Raked(1)).Sized(1, 5).At(Anchor.BottomLeft, pivot: Anchor.Bottom).Named("mark");
        var fade = UIFade.AddTo(bar, Motion.Toggle);
        return bar.Add(new TabGroupSelectionMark { Target = group, Fade = fade, YAxis = false, Narrower = narrower });
    }

    /// <summary>Shows an element only while a tab is selected.</summary>
    public static T Page<T>(this TabGroup group, string id, T page) where T : IElement =>
        page.With(_ => group[id].AddView(page, new PageTabView()));

    sealed class Painter(Action<float> paint) : UIInterpolator
    {
        protected override void OnSetInterpolationFraction(float fraction) => paint(fraction);
    }
}

/// <summary>The progress of a tab's animations for hovering and for selection, 0 to 1.</summary>
public readonly record struct TabLight(float Hover, float Selected)
{
    public float Either => Math.Max(Hover, Selected);
}
