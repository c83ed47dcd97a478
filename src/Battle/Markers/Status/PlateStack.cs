using Vantor.Interface;
using Zeph.Hud.Widgets;

namespace Zeph.Markers.Status;

/// <summary>A plate over a unit of the world.</summary>
public interface IPlate : IElement
{
    ShipLabel Label { get; }

    /// <summary>Who keeps its place: ships before units, the near before the far, a squadron in the order of its members.</summary>
    (bool IsUnit, float Distance, uint GameId) Rank { get; }
}

/// <summary>Keeps the plates of ships and units that lie in one direction clear of each other: the first stays, the others climb.</summary>
[ExecutionOrder(101)]
public sealed class PlateStack : Component
{
    readonly List<Rect> _Taken = [];

    public List<IPlate> Plates { get; } = [];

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
        Plates.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        _Taken.Clear();
        foreach (var plate in Plates)
        {
            var label = plate.Label.RectTransform;
            var foot = plate.RectTransform.LocalPosition;
            var room = plate.Label.Room;
            var place = FreePlace(new Rect(foot.X + label.SizeDelta.X / 2 - room.X, foot.Y, room.X, room.Y), _Taken);
            _Taken.Add(place);
            label.AnchoredPosition = new Vector2(0, Motion.Chase(label.AnchoredPosition.Y, place.Y - foot.Y, App.Clock.RealDeltaTime));
        }
    }
}
