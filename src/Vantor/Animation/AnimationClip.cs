namespace Vantor.Animation;

/// <summary>Curves over seconds that drive anything through setters, and named moments.</summary>
public sealed class AnimationClip
{
    readonly List<Action<float>> _Tracks = [];
    readonly List<(float Time, string Name)> _Events = [];

    /// <summary>Seconds to the last key or event.</summary>
    public float Length { get; private set; }

    public AnimationClip Drive(Curve curve, Action<float> set) => Add(curve.EndTime, time => set(curve.Evaluate(time)));

    public AnimationClip Drive(Gradient colors, Action<Color> set) =>
        Add(colors.Keys.LastOrDefault().Time, time => set(colors.Evaluate(time)));

    /// <summary>The curve says how far along the way the transform is.</summary>
    public AnimationClip Move(Transform transform, Vector3 from, Vector3 to, Curve share) =>
        Drive(share, value => transform.LocalPosition = Vector3.Lerp(from, to, value));

    /// <inheritdoc cref="Move"/>
    public AnimationClip Turn(Transform transform, Vector3 fromEuler, Vector3 toEuler, Curve share) =>
        Drive(share, value => transform.LocalEuler = Vector3.Lerp(fromEuler, toEuler, value));

    public AnimationClip Scale(Transform transform, Curve factor) => Drive(factor, value => transform.LocalScale = new Vector3(value));

    public AnimationClip Event(float time, string name)
    {
        _Events.Add((time, name));
        Length = Math.Max(Length, time);
        return this;
    }

    public void Sample(float time)
    {
        foreach (var track in _Tracks)
            track(time);
    }

    /// <summary>Raises the events after one moment and up to another.</summary>
    internal void RaiseEvents(float after, float upTo, Action<string>? subscribers)
    {
        foreach (var (time, name) in _Events)
        {
            if (time > after && time <= upTo)
                subscribers.RaiseEach(name);
        }
    }

    AnimationClip Add(float end, Action<float> track)
    {
        _Tracks.Add(track);
        Length = Math.Max(Length, end);
        return this;
    }
}
