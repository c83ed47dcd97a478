using Zeph.Crosshairs;

namespace Zeph.Markers.Status;

/// <summary>
/// A label that floats over a place of the world: the plate of a unit, the damage that it took, or the letter of a landing zone.
/// </summary>
public interface ICaption : IElement
{
    /// <summary>The part that moves aside.</summary>
    RectTransform Body { get; }

    /// <summary>The caption's preferred place, relative to the marker's middle and including the gap to its neighbours.</summary>
    Rect Place { get; }

    /// <summary>The size of what the caption belongs to, centred on the marker. The caption can stand at any edge of that.</summary>
    Vector2 Frame => default;

    /// <summary>How far the caption has moved aside; zero at first.</summary>
    Vector2 Aside { get; set; }

    /// <summary>Decides which caption keeps its place: by kind, then the nearer one, then in the order of a squadron's members.</summary>
    (CaptionKind Kind, float Distance, uint GameId) Rank { get; }

    /// <summary>The number of units, or the damage.</summary>
    int Amount => 1;

    /// <summary>Whether this caption can show the sum of both.</summary>
    bool CanSpeakFor(ICaption other) => false;

    /// <param name="amount">Its own amount plus those of all captions that it speaks for.</param>
    void ShowSum(int amount) { }
}

public enum CaptionKind
{
    /// <summary>The unit that the player aims at.</summary>
    Target,
    Ship,
    Unit,
    LandingZone,
    Damage,
}

/// <summary>
/// Keeps captions that would overlap clear of each other, of the sight and of all panels. The first one stays. Others that it can speak for
/// are counted on it, since six distant aircraft would make a tower; all others climb. Where panels are in the way, a caption moves to
/// another edge of what it belongs to. Anything that is itself behind a panel has no caption, unless it is the target.
/// </summary>
[ExecutionOrder(101)]
public sealed class CaptionStack : Component
{
    /// <summary>Keeps a caption at the edge of another one, or of a panel, from coming and going.</summary>
    const float GapToStepOut = 12;

    const float GapToPanel = 8;

    /// <summary>
    /// The largest part of the target that other captions must leave free. Up close, there is more of it than anybody needs.
    /// </summary>
    static readonly Vector2 _MaxSeenOfTarget = new(160, 60);

    /// <summary>The lines around the point of aim, and the arcs below it.</summary>
    static readonly Rect _SightLines = new(-112, -110, 224, 132);

    [Dependency] readonly CrosshairPanelSettings? _CrosshairPanelSettings;

    readonly List<Standing> _Standing = [];
    readonly List<Rect> _Taken = [];

    /// <summary>The number of places, at the head of the taken ones, that belong to the sight and the target.</summary>
    int _ClearOfGliding;

    public List<ICaption> Captions { get; } = [];

    /// <summary>The stack of all captions below one parent.</summary>
    public static CaptionStack? Of(IElement caption) =>
        caption.RectTransform.Object.Parent is { } canvas ? canvas.Get<CaptionStack>() ?? canvas.Add(new CaptionStack()) : null;

    protected override void OnCreated() => ContainerHolder.Container.Inject(this);

    protected override void OnLateFrame()
    {
        Captions.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        _Standing.Clear();
        _Taken.Clear();
        KeepSightClear();
        _ClearOfGliding = _Taken.Count;
        var view = (RectTransform)Transform;
        var room = new CaptionRoom(view.Rect, PanelsInView.Of(view).Panels, GapToPanel, _Taken);
        foreach (var caption in Captions)
        {
            var middle = caption.RectTransform.LocalPosition.AsVector2();
            var frame = new Rect(middle - caption.Frame / 2, caption.Frame);
            var above = new Rect(middle + caption.Place.Min, caption.Place.Size);
            bool isInView = room.View.Overlaps(frame.Grown(1));
            if (isInView)
                above.X = Maths.Clamp(above.X, room.View.X, room.View.Max.X - above.Width);
            if (TryMerge(caption, above))
                continue;

            var place = isInView ? PlaceOf(caption, above, frame, room) : above;
            caption.Body.Shown(place is not null);
            if (place is not { } taken)
                continue;
            _Standing.Add(new Standing(caption, above, caption.Amount));
            caption.Aside = Glide(above, caption.Aside, taken.Min - above.Min);
            caption.Body.AnchoredPosition = above.Min + caption.Aside - middle - new Vector2(caption.Place.X, 0);
            _Taken.Add(taken);
            if (caption.Rank.Kind is CaptionKind.Target)
                KeepTargetClear(middle, caption.Frame);
        }

        foreach (var (caption, _, sum) in _Standing)
            caption.ShowSum(sum);
    }

    static Rect? PlaceOf(ICaption caption, Rect above, Rect frame, CaptionRoom room)
    {
        if (caption.Aside != default || !caption.Body.Object.Active)
            room = room with { Margin = GapToPanel + GapToStepOut };
        if (caption.Body.Object.Active)
            room = room with { CurrentCorner = above.Min + caption.Aside };
        return room.FindPlace(above, frame, mustBeSeen: caption.Rank.Kind is CaptionKind.Target);
    }

    /// <summary>The next step aside. If it would cross the sight or the target, the caption jumps to its place at once.</summary>
    Vector2 Glide(Rect above, Vector2 aside, Vector2 wanted)
    {
        var next = Motion.Chase(aside, wanted, App.Clock.RealDeltaTime);
        var shown = new Rect(above.Min + next, above.Size);
        for (int index = 0; index < _ClearOfGliding; index++)
        {
            if (_Taken[index].Overlaps(shown))
                return wanted;
        }

        return next;
    }

    void KeepSightClear()
    {
        if (_CrosshairPanelSettings is null)
            return;
        foreach (var figure in _CrosshairPanelSettings.MainCrosshairWidget.Figures)
        {
            if (figure.Object.ActiveInHierarchy)
                _Taken.Add(((RectTransform)Transform).ToLocal(figure.WorldRect));
        }

        if (_Taken.Count > 0)
            _Taken.Add(_SightLines);
    }

    void KeepTargetClear(Vector2 middle, Vector2 frame)
    {
        var seen = Vector2.Min(frame, _MaxSeenOfTarget);
        _Taken.Add(new Rect(middle - seen / 2, seen));
        _ClearOfGliding = _Taken.Count;
    }

    /// <summary>Hides a caption that another can speak for.</summary>
    bool TryMerge(ICaption caption, Rect wanted)
    {
        bool wasMerged = !caption.Body.Object.Active;
        var room = wanted.Grown(wasMerged ? GapToStepOut : 0);
        for (int index = 0; index < _Standing.Count; index++)
        {
            var other = _Standing[index];
            if (!other.Wanted.Overlaps(room) || !other.Caption.CanSpeakFor(caption))
                continue;

            _Standing[index] = other with { Sum = other.Sum + caption.Amount };
            caption.Body.Shown(false);
            return true;
        }

        return false;
    }

    readonly record struct Standing(ICaption Caption, Rect Wanted, int Sum);
}
