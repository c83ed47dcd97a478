using Vantor.Controls;

namespace Vantor.Interface;

/// <summary>The developers' view of the running game, opened by F12 or <c>--overlay</c>. Any project can add a page.</summary>
public sealed class DeveloperOverlay : IDisposable
{
    const int Order = 39_000;
    const double RefreshSeconds = 0.25;

    readonly App _App;
    readonly List<Page> _Pages = [];
    readonly FramePage _Frame;
    readonly LogPage _Log = new();
    Canvas? _Screen;
    RectTransform _Panel = null!;
    ScrollView? _View;
    OverlayPage? _Page;
    int _Chosen, _Built;
    double _NextRefresh;

    internal DeveloperOverlay(App app)
    {
        _App = app;
        _Frame = new FramePage(app);
        IsOpen = app.Options.CommandLine.Has("--overlay");
        AddPage("Frame", _Frame.Write);
        AddPage("Systems", WriteSystems);
        AddPage("Log", _Log.Write);
    }

    public bool IsOpen { get; set; }

    /// <summary>Adds a page, or replaces the one of that title. While it is shown it is refreshed four times a second.</summary>
    public void AddPage(string title, Action<OverlayPage> write)
    {
        RemovePage(title);
        _Pages.Add(new Page(title, write, null));
    }

    /// <summary>Adds a page of controls, which is rebuilt each time it is opened.</summary>
    public void AddTools(string title, Action<RectTransform> build)
    {
        RemovePage(title);
        _Pages.Add(new Page(title, null, build));
    }

    public void RemovePage(string title)
    {
        _Pages.RemoveAll(page => page.Title == title);
        TakeDown();
    }

    public void Dispose() => _Log.Dispose();

    internal void Step()
    {
        if (_App.Input[Key.F12].WasPressed)
            IsOpen = !IsOpen;
        if (!IsOpen)
        {
            TakeDown();
            return;
        }

        _Frame.Record();
        if (!_Screen.IsAlive())
            Build();
        if (_Built != _Chosen)
            BuildPage();

        // A steady run draws only the frames before its picture, which should show current figures.
        if (_App.Clock.RealTime >= _NextRefresh || (_App.IsSteady && _App.Draws))
            Refresh();
    }

    void TakeDown()
    {
        if (_Screen is null)
            return;

        _Screen.Object.DestroyNow();
        _Screen = null;
        foreach (var world in _App.Worlds.Running)
            world.Systems.Measuring = false;
    }

    void Build()
    {
        _Screen = Ui.Screen("Developers' overlay", Order);
        _Screen.Object.KeepAcrossScenes();
        _Chosen = Math.Min(_Chosen, _Pages.Count - 1);
        var panel = _Screen.Panel(0.94f).At(Anchor.TopLeft, 16, 16).Sized(700, 820).AsColumn(12, new Insets(16, 16, 4, 16));
        var head = panel.Row(12, new Insets(0, 0, 12, 0));
        var titles = head.Segments([.. _Pages.Select(page => page.Title)], _Chosen, index => _Chosen = index).Grow();
        foreach (var toggle in titles.Toggles)
            toggle.Navigable = false;
        head.KeyCap("F12");
        _Panel = panel.RectTransform;
        BuildPage();
    }

    /// <summary>Builds the chosen page in the place of the last one.</summary>
    void BuildPage()
    {
        if (_View.IsAlive())
            _View.Object.DestroyNow();
        _View = _Panel.Scroll().Sized(0, 1).Grow();
        _Built = _Chosen;
        _Page = _Pages[_Built].Build is null ? new OverlayPage(_View) : null;
        _NextRefresh = 0;
        _Pages[_Built].Build?.Invoke(_View.Content.AsColumn(8, new Insets(0, 0, 20, 0)));
    }

    void Refresh()
    {
        _NextRefresh = _App.Clock.RealTime + RefreshSeconds;
        if (_Page is null)
            return;

        var (title, write, _) = _Pages[_Built];
        try
        {
            write!(_Page);
        }
        catch (Exception exception)
        {
            Log.Once($"The overlay's page '{title}'", exception);
        }

        _Page.Show();
    }

    void WriteSystems(OverlayPage page)
    {
        const double FullBarMilliseconds = 2;
        const double NotableMilliseconds = 0.02;

        if (_App.Worlds.Running.Count == 0)
            page.Line("No world is running.");
        foreach (var world in _App.Worlds.Running)
        {
            world.Systems.Measuring = true;
            page.Heading(world.Name, $"{world.EntityCount} entities");
            foreach (var time in world.Systems.Times().Where(time => time.IsGroup || time.Milliseconds >= NotableMilliseconds))
                page.Line(time.Name, $"{time.Milliseconds:0.000} ms", time.Milliseconds / FullBarMilliseconds, time.Depth);
        }
    }

    /// <summary>A page of written lines, or of controls.</summary>
    readonly record struct Page(string Title, Action<OverlayPage>? Write, Action<RectTransform>? Build);
}
