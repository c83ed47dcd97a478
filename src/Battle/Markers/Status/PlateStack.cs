using Vantor.Interface;

namespace Zeph.Markers.Status;

/// <summary>Keeps the plates of ships that lie in one direction clear of each other: the nearest stays, those behind it climb.</summary>
[ExecutionOrder(101)]
public sealed class PlateStack : Component
{
    /// <summary>Half of a plate's badge juts out on its left.</summary>
    const float BadgeWidth = 18;
    const float Gap = 7;

    readonly List<Rect> _Taken = [];

    public List<ShipStatusMarkerWidget> Plates { get; } = [];

    /// <summary>The lowest place at or above <paramref name="wanted"/> that touches none of the others.</summary>
    public static Rect FreePlace(Rect wanted, List<Rect> taken)
    {
        for (int i = 0; i < taken.Count; i++)
        {
            var other = taken[i];
            if (wanted.Min.X >= other.Max.X || other.Min.X >= wanted.Max.X || wanted.Min.Y >= other.Max.Y || other.Min.Y >= wanted.Max.Y)
                continue;

            // Higher up it may meet one that was passed before.
            wanted = wanted with { Y = other.Max.Y };
            i = -1;
        }

        return wanted;
    }

    protected override void OnLateFrame()
    {
        Plates.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        _Taken.Clear();
        foreach (var plate in Plates)
        {
            var label = plate.Label.RectTransform;
            var foot = plate.Transform.LocalPosition;
            var size = label.SizeDelta;
            var place = FreePlace(new Rect(foot.X - size.X / 2 - BadgeWidth, foot.Y, size.X + BadgeWidth, size.Y + Gap), _Taken);
            _Taken.Add(place);
            label.AnchoredPosition = new Vector2(0, Motion.Chase(label.AnchoredPosition.Y, place.Y - foot.Y, App.Clock.RealDeltaTime));
        }
    }
}
