using System.Globalization;
using System.Runtime.InteropServices;
using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>The interface of one running game: its canvases, pointers and focus, and its steps in the frame.</summary>
public sealed class InterfaceLayer : IDisposable
{
    /// <summary>The scale of a window of 1080 × 810 pixels.</summary>
    const float SmallWindowScale = 0.75f;

    readonly App _App;
    readonly List<Canvas> _Canvases = [];
    readonly CanvasStack _Screen = new();
    readonly LayoutPass _Layout = new();
    readonly DrawList _ScreenQuads;
    readonly InterfaceInput _Input;
    (string Language, bool IsSmallWindow) _LaidOutFor;

    internal InterfaceLayer(App app)
    {
        _App = app;
        _ScreenQuads = new DrawList(Atlas);
        Pointers = new PointerRouter(this);
        Focus = new Focus(this);
        _Input = new InterfaceInput(app, this);
        Overlay = new DeveloperOverlay(app);
        app.Graphics.Overlay += Draw;
    }

    /// <summary>The player has clicked a control or pressed it by key; raised just before the control acts.</summary>
    public event Action<Selectable>? Used;

    public PointerRouter Pointers { get; }
    public Focus Focus { get; }
    public DeveloperOverlay Overlay { get; }

    /// <summary>
    /// The language of the texts, like "zh-CN" or "ja": Chinese, Japanese and Korean draw the same characters differently.
    /// </summary>
    public string Language { get; set; } = "zh-CN";

    /// <summary>Whether the language, and so every screen, is read from the right.</summary>
    public bool ReadsFromRight { get; set; }

    /// <summary>How numbers are written for the player. Files, logs and network messages use the invariant culture.</summary>
    public CultureInfo Numbers { get; set; } = CultureInfo.InvariantCulture;

    /// <summary>What keys are called in the player's language, by their labels, like "Space".</summary>
    public IReadOnlyDictionary<string, string> KeyNames { get; set; } = new Dictionary<string, string>();

    /// <summary>In a low or narrow window the two smallest sizes of text are set one step larger.</summary>
    public bool IsSmallWindow => Canvas.ScaleToFit(Canvas.MinScreenSize, _App.ScreenSize) < SmallWindowScale;

    /// <summary>This frame's Escape closed a list, so it should not also close the window around it.</summary>
    public bool UsedCancel => _Input.UsedCancel;

    /// <summary>Quads and draw calls of the last picture.</summary>
    public (int Quads, int Batches) Counts => (_ScreenQuads.Quads.QuadCount, _ScreenQuads.BatchCount);

    internal GlyphAtlas Atlas { get; } = new();

    internal List<RectTransform> MarkedForLayout { get; } = [];

    internal ReadOnlySpan<UiVertex> Vertices => _ScreenQuads.Quads.Vertices;

    /// <summary>What the last frame showed. It is gathered on first use, since few frames without a window need it.</summary>
    CanvasStack Screen
    {
        get
        {
            if (!_Screen.Canvases.IsEmpty)
                return _Screen;
            foreach (var canvas in _Canvases)
            {
                if (canvas.IsOnScreen && canvas.RectTransform.CanvasAbove is null)
                    _Screen.Add(canvas);
            }

            return _Screen;
        }
    }

    /// <summary>The topmost rectangle that catches the pointer at a pixel, as things stood at the end of the last frame.</summary>
    public RectTransform? HitAt(Vector2 pixel) => Screen.HitAt(pixel);

    /// <summary>
    /// Lists the places where outermost canvases other than the view's showed anything in the last frame, in the view's coordinates.
    /// </summary>
    public void ListNeighbours(RectTransform view, List<Rect> places)
    {
        places.Clear();
        Matrix4x4.Invert(view.Matrix, out var toView);
        foreach (var other in Screen.Canvases)
        {
            if (other.Root == view.Canvas?.Root)
                continue;
            foreach (ref readonly var placed in CollectionsMarshal.AsSpan(other.Placed))
            {
                if (placed is not { Opacity: > 0, Rect.Graphic: not null })
                    continue;
                var seen = Placed.Around(placed.Rect.Rect, placed.Matrix).Intersect(placed.Clip.Area);
                if (seen is { Width: > 0, Height: > 0 })
                    places.Add(Placed.Around(seen, toView));
            }
        }
    }

    /// <summary>What was cut off or overlapped in the last frame, a sentence each.</summary>
    [UnusedByGame]
    public List<string> LayoutFaults() => LayoutCheck.Faults(Screen, _App.ScreenSize, Focus.Navigates);

    /// <summary>All the work of a picture before the graphics card; frames that draw call it automatically.</summary>
    public void BuildQuads() => _ScreenQuads.Build(Screen.Canvases);

    public void Dispose()
    {
        Overlay.Dispose();
        _ScreenQuads.Dispose();
        Atlas.Dispose();
    }

    internal void Add(Canvas canvas)
    {
        _Canvases.Add(canvas);
        canvas.RectTransform.MarkForLayout();
        if (canvas.Transform.Parent is not RectTransform && canvas.Root == canvas)
            canvas.FitWindow(_App.ScreenSize);
    }

    internal void Remove(Canvas canvas) => _Canvases.Remove(canvas);

    internal void Use(Selectable control)
    {
        Used.RaiseEach(control);
        control.OnSubmit();
    }

    internal void BeginFrame()
    {
        try
        {
            _Input.Dispatch();
            Focus.KeepInReach(_App.Clock.RealDeltaTime);
        }
        catch (Exception exception)
        {
            Log.Once("The interface's input", exception);
        }

        Overlay.Step();
    }

    internal void LayOut()
    {
        for (int i = 0; i < Focus.Controls.Count; i++)
            Focus.Controls[i].Animate(_App.Clock.RealDeltaTime);

        FitCanvases();
        int count = MarkedForLayout.Count;
        for (int i = 0; i < count; i++)
            LayOut(MarkedForLayout[i]);
        MarkedForLayout.RemoveRange(0, count);

        // The old contents would keep the views of a battle, and with them its whole world, in memory after their end.
        _Screen.Clear();
    }

    void FitCanvases()
    {
        var circumstances = (Language, IsSmallWindow);
        bool changesTexts = circumstances != _LaidOutFor;
        _LaidOutFor = circumstances;
        for (int i = 0; i < _Canvases.Count; i++)
        {
            if (_Canvases[i].RectTransform.CanvasAbove is not null)
                continue;
            _Canvases[i].FitWindow(_App.ScreenSize);
            if (changesTexts)
                _Canvases[i].RectTransform.MarkForLayout();
        }
    }

    void LayOut(RectTransform marked)
    {
        // The pass of an earlier one may have covered it already.
        if (!marked.IsMarkedForLayout)
            return;
        marked.IsMarkedForLayout = false;
        if (!marked.Object.ActiveInHierarchy)
            return;

        try
        {
            _Layout.Run(marked);
        }
        catch (Exception exception)
        {
            Log.Once($"The layout of '{marked.Object.Path}'", exception);
        }
    }

    void Draw(CommandList commands)
    {
        BuildQuads();
        var pixelsToScreen = Matrix4x4.CreateScale(2f / commands.Width, 2f / commands.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        _ScreenQuads.Draw(commands, pixelsToScreen, inWorld: false);
    }
}
