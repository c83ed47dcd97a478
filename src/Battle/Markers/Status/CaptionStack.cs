using Vantor.Interface;
using VantorDI;
using Zeph.Crosshairs;
using Zeph.Hud.Alerts;
using Zeph.Hud.Teams;

namespace Zeph.Markers.Status;

/// <summary>What floats over a place of the world: the plate of a unit, the damage that it took, or the letter of a landing zone.</summary>
public interface ICaption : IElement
{
    /// <summary>The part that makes way.</summary>
    RectTransform Body { get; }

    /// <summary>Where it wants to stand, seen from the marker's middle, with the gap to its neighbours.</summary>
    Rect Place { get; }

    /// <summary>Who keeps its place: the kinds in their order, the near before the far, a squadron in the order of its members.</summary>
    (CaptionKind Kind, float Distance, uint GameId) Rank { get; }

    /// <summary>Units to count, or damage.</summary>
    int Amount => 1;

    /// <summary>Whether one caption can say the sum of both.</summary>
    bool CanSpeakFor(ICaption other) => false;

    /// <param name="amount">Its own and that of all it speaks for.</param>
    void ShowSum(int amount) { }
}

public enum CaptionKind
{
    Ship,
    Unit,
    LandingZone,
    Damage,
}

/// <summary>
/// Keeps the captions of what lies in one direction clear of each other and of the sight's figures. The first stays; the next of its
/// like is counted there, since six aircraft far off would make a tower; all others climb. What would end behind a warning stands below it,
/// and so do a ship's plate and damage below the compass: seen through the glass, masts reach up there.
/// </summary>
[ExecutionOrder(101)]
public sealed class CaptionStack : Component
{
    /// <summary>So that one at the edge of another does not come and go.</summary>
    const float GapToStepOut = 12;

    /// <summary>How far above the compass what belongs to a ship may float and still stand below it. Her hull is then in view.</summary>
    const float MastsAboveCompass = 150;

    [Dependency] readonly CrosshairPanelSettings? _Sight;
    [Dependency] readonly AlertsPanelSettings? _Alerts;
    [Dependency] readonly SpottedWidget? _Spotted;
    [Dependency] readonly BattleStatsPanelView? _Stats;

    readonly List<Standing> _Standing = [];
    readonly List<Rect> _Taken = [], _Warnings = [], _OverShips = [];

    public List<ICaption> Captions { get; } = [];

    /// <summary>The stack of all captions below one parent.</summary>
    public static CaptionStack? Of(IElement caption) =>
        caption.RectTransform.Object.Parent is { } canvas ? canvas.Get<CaptionStack>() ?? canvas.Add(new CaptionStack()) : null;

    /// <summary>
    /// The lowest place at or above <paramref name="wanted"/> that touches none of the others. If that lies behind a warning, the highest
    /// below it.
    /// </summary>
    public static Rect FreePlace(Rect wanted, List<Rect> taken, List<Rect> warnings)
    {
        var place = Pass(wanted, taken, climbs: true);
        var below = Pass(place, warnings, climbs: false);
        return below == place ? place : Pass(below, taken, climbs: false);
    }

    static Rect Pass(Rect place, List<Rect> others, bool climbs)
    {
        for (int i = 0; i < others.Count; i++)
        {
            if (!place.Overlaps(others[i]))
                continue;

            // Further on it may meet one that was passed before. Below, rounding could leave it in touch with this one for ever.
            place = place with { Y = climbs ? others[i].Max.Y : others[i].Min.Y - place.Height - 1 };
            i = -1;
        }

        return place;
    }

    protected override void OnCreated() => ContainerHolder.Container.Inject(this);

    protected override void OnLateFrame()
    {
        Captions.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        _Standing.Clear();
        _Taken.Clear();
        _Warnings.Clear();
        foreach (var figure in _Sight?.MainCrosshairWidget.Figures ?? [])
            Keep(figure, _Taken);
        Keep(_Spotted?.View.Plate, _Warnings);
        Keep(_Alerts?.RectTransform, _Warnings);
        _OverShips.Clear();
        Keep(_Stats?.Compass.Frame, _OverShips);
        if (_OverShips is [var compass])
            _OverShips[0] = compass.Grown(ClearOfPanels.Margin) with { Height = compass.Height + ClearOfPanels.Margin + MastsAboveCompass };
        _OverShips.AddRange(_Warnings);

        foreach (var caption in Captions)
        {
            var middle = caption.RectTransform.LocalPosition.AsVector2();
            var wanted = new Rect(middle + caption.Place.Min, caption.Place.Size);
            float inwards = WayIntoView(wanted, middle.X);
            wanted = wanted with { X = wanted.X + inwards };
            if (TryCount(caption, wanted))
                continue;

            bool isOverShip = caption.Rank.Kind is CaptionKind.Ship or CaptionKind.Damage;
            var place = FreePlace(wanted, _Taken, isOverShip ? _OverShips : _Warnings);
            _Taken.Add(place);
            _Standing.Add(new Standing(caption, wanted, caption.Amount));
            var body = caption.Body.Shown(true);
            float height = Motion.Chase(body.AnchoredPosition.Y, place.Y - middle.Y, App.Clock.RealDeltaTime);
            body.AnchoredPosition = new Vector2(inwards, height);
        }

        foreach (var (caption, _, sum) in _Standing)
            caption.ShowSum(sum);
    }

    /// <summary>How far a caption moves so that it can be read whole while its place is in view.</summary>
    float WayIntoView(Rect caption, float place)
    {
        float edge = ((RectTransform)Transform).Size.X / 2;
        return MathF.Abs(place) > edge ? 0 : MathF.Max(-edge, MathF.Min(caption.X, edge - caption.Width)) - caption.X;
    }

    void Keep(RectTransform? part, List<Rect> places)
    {
        if (part is { Object.ActiveInHierarchy: true })
            places.Add(((RectTransform)Transform).ToLocal(part.WorldRect));
    }

    /// <summary>Hides a caption that another can speak for.</summary>
    bool TryCount(ICaption caption, Rect wanted)
    {
        bool wasCounted = !caption.Body.Object.Active;
        var room = wanted.Grown(wasCounted ? GapToStepOut : 0);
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
