using System.Collections;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Profile.Tutorials;

/// <summary>Creates gestures by name and reuses them. They are hidden and shown with the rest of the interface.</summary>
public sealed class GestureHintManager : ScreenWidget
{
    /// <summary>Where the tip of a pointer may be, as shares of the element from its lower left corner; the best place first.</summary>
    static readonly Vector2[] _Tips =
    [
        .. from x in Enumerable.Range(1, 19)
           from y in Enumerable.Range(1, 9)
           let tip = new Vector2(x / 20f, y / 10f)
           orderby Vector2.Distance(tip, new Vector2(0.8f, 0.85f))
           select tip,
    ];

    readonly List<GestureHint> _Gestures = [];

    /// <summary>A hand points at a position and in a direction, which are the same on a mirrored screen.</summary>
    RectTransform _Board = null!;

    bool _Initialized, _InterfaceIsHidden;

    public float DefaultGestureScale { get; set; } = 1;

    /// <summary>In canvas units.</summary>
    public Vector3 DefaultGestureOffset { get; set; }

    /// <summary>
    /// The position of a gesture that asks the player to press an element. A pointer is placed where it covers as little as possible of the
    /// element's words, keys and symbols. It stays on the screen even in the lowest row, and on what a list shows of the element.
    /// </summary>
    public Vector3 PlaceOn(IElement target, string gesture)
    {
        var area = target.RectTransform.WorldRect;
        if (gesture != Constants.Gestures.HandClickHint)
            return new Vector3(area.Center, 0);
        if (target.RectTransform.Object.Find<ScrollView>(Scope.Ancestors) is { } list)
            area = area.Intersect(list.Viewport.WorldRect);

        var reach = GestureTemplates.PointerReach * DefaultGestureScale * _Board.LossyScale.Y;
        var screen = new Rect(Vector2.Zero, App.ScreenSize);
        List<Rect> signs =
        [
            .. target.RectTransform.Object.FindAll<Text>(Scope.Descendants).Select(text => text.WorldBlock),
            .. target.RectTransform.Object.FindAll<Icon>(Scope.Descendants).Select(icon => icon.RectTransform.WorldRect),
        ];
        return new Vector3(_Tips.Select(share => area.Min + area.Size * share).MinBy(Covered), 0);

        // In whole pixels, so that the best place is not decided by rounding.
        int Covered(Vector2 tip)
        {
            var pointer = new Rect(tip.X, tip.Y - reach.Y, reach.X, reach.Y);
            return AreaOf(pointer) - AreaOf(pointer.Intersect(screen)) + signs.Sum(sign => AreaOf(pointer.Intersect(sign)));
        }
    }

    /// <summary>The caller must hide the gesture again.</summary>
    /// <param name="position">In pixels, like the position of any rectangle on the screen.</param>
    public GestureHint ShowGesture(string name, Vector3 position, float scale = 1)
    {
        var gesture = GetGesture(name);
        Place(gesture, position);
        gesture.Transform.LocalScale = new Vector3(DefaultGestureScale * scale);
        gesture.Shown(!_InterfaceIsHidden).Show();
        return gesture;
    }

    public void Place(GestureHint gesture, Vector3 position) =>
        gesture.Transform.Position = position + DefaultGestureOffset * _Board.LossyScale;

    /// <summary>Shows a gesture after a delay in game time, until it is no longer needed.</summary>
    public void ShowCleverGesture(string name, float delay, Vector3 position, Func<bool> hideCondition) =>
        Start(ShowUntil(name, delay, position, hideCondition));

    /// <summary>Returns an unused gesture, or a new one.</summary>
    public GestureHint GetGesture(string name)
    {
        Initialize();
        if (_Gestures.Find(each => each.Object.Name == name && !each.Object.Active && !each.IsActive) is { } idle)
            return idle;
        var gesture = Templates.Get(GestureTemplates.Folder + name).Instantiate<GestureHint>(_Board.Object).Named(name).Shown(false);
        _Gestures.Add(gesture);
        return gesture;
    }

    public void Initialize()
    {
        if (!_Initialized)
            Connect();
        _Initialized = true;
    }

    protected override void OnCreated() => Initialize();

    protected override void OnConnected() => Listen<HideInterfaceSignal>(signal => OnHideInterface(signal.IsHidden));

    [Template("Prefabs/UI/GestureHintManager")]
    static SceneObject Build()
    {
        var screen = Ui.Screen("GestureHintManager", ScreenOrder.Gestures);
        screen.TakesPointer = false;
        var board = screen.Box("board").Stretch().Add(new KeepsSides()).RectTransform;
        return screen.Add(new GestureHintManager { _Board = board }).Object;
    }

    static int AreaOf(Rect rect) => (int)MathF.Round(rect.Width * rect.Height);

    IEnumerator ShowUntil(string name, float delay, Vector3 position, Func<bool> hideCondition)
    {
        yield return Wait.Seconds(delay);
        if (hideCondition())
            yield break;
        var gesture = ShowGesture(name, position);
        yield return Wait.Until(hideCondition);
        gesture.Hide();
    }

    void OnHideInterface(bool isHidden)
    {
        if (_InterfaceIsHidden == isHidden)
            return;
        _InterfaceIsHidden = isHidden;
        foreach (var gesture in _Gestures.Where(each => each.IsActive))
        {
            gesture.Object.Active |= !isHidden;
            gesture.SetVisibility(!isHidden);
        }
    }
}
