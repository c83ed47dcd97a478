namespace Zeph.Markers;

/// <summary>
/// Knows where the battle's controls and warnings hide the sea, so that no marker ends behind them. It asks the interface itself, so none
/// is forgotten.
/// </summary>
public sealed class PanelsInView : Component
{
    /// <summary>Panels come and go slowly, and a refresh goes through the whole interface.</summary>
    const double SecondsBetweenRefreshes = 0.25;

    readonly List<Rect> _Shown = [], _Panels = [];
    double _NextRefresh;

    /// <summary>In the coordinates of the view.</summary>
    public List<Rect> Panels
    {
        get
        {
            if (App.Clock.RealTime >= _NextRefresh)
                RefreshPanels();
            return _Panels;
        }
    }

    public static PanelsInView Of(RectTransform view) => view.Object.Get<PanelsInView>() ?? view.Object.Add(new PanelsInView());

    void RefreshPanels()
    {
        _NextRefresh = App.Clock.RealTime + SecondsBetweenRefreshes;
        App.Interface.ListNeighbours((RectTransform)Transform, _Shown);
        _Panels.Clear();
        foreach (var shown in _Shown)
        {
            // Anything that also covers the middle, such as the shade of a window, leaves no way out.
            if (!shown.Contains(Vector2.Zero) && !IsWithinPanel(shown))
                _Panels.Add(shown);
        }
    }

    bool IsWithinPanel(Rect shown)
    {
        foreach (var panel in _Panels)
        {
            var room = panel.Grown(1);
            if (room.Contains(shown.Min) && room.Contains(shown.Max))
                return true;
        }

        return false;
    }
}
