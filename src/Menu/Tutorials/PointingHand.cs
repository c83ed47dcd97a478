using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

/// <summary>One gesture that stays on an element wherever that moves.</summary>
sealed class PointingHand(GestureHintManager gestures)
{
    GestureHint? _Gesture;

    /// <summary>To be called every frame.</summary>
    /// <param name="gesture">Used only when the hand appears.</param>
    public void PointAt(IElement target, string gesture = Constants.Gestures.HandClickHint)
    {
        var place = gestures.PlaceOn(target, gesture);
        _Gesture ??= gestures.ShowGesture(gesture, place);
        gestures.Place(_Gesture, place);
    }

    public void Hide()
    {
        _Gesture.IfAlive()?.Hide();
        _Gesture = null;
    }
}
