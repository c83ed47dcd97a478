using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Quill.UI.Tabs;

/// <summary>A mark that slides to the selected tab, and fades out in place if there is none.</summary>
public sealed class TabGroupSelectionMark : Widget
{
    TabSwitch? _Followed;

    /// <summary>The next move is not animated. It happens late in the frame, since a new screen has no layout before that.</summary>
    bool _Jumps;

    public required TabGroup Target { get; init; }
    public required UIInterpolatorDriver Fade { get; init; }
    public float Damping { get; init; } = 10;
    public bool XAxis { get; init; } = true;
    public bool YAxis { get; init; } = true;

    /// <summary>If set, the mark is as wide as the tab minus this value.</summary>
    public float? Narrower { get; init; }

    protected override void OnCreated()
    {
        Target.OnTabChanged += OnTabChanged;
        OnTabChanged(immediate: true);
    }

    protected override void OnDestroyed() => Target.OnTabChanged -= OnTabChanged;

    protected override void OnDisabled() => _Jumps = true;

    protected override void OnLateFrame()
    {
        if (_Followed is null)
            return;
        if (_Jumps)
            Target.RectTransform.RebuildLayoutNow();
        float share = _Jumps ? 1 : Maths.Clamp01(FrameSeconds * Damping);
        _Jumps = false;

        var here = Transform.Position;
        var there = _Followed.RectTransform.WorldRect.Center;
        var next = Vector3.Lerp(here, new Vector3(XAxis ? there.X : here.X, YAxis ? there.Y : here.Y, here.Z), share);
        if (Vector3.DistanceSquared(next, here) > 1e-4f)
            Transform.Position = next;
        var size = RectTransform.OwnSize;
        if (Narrower is { } less)
            this.Sized(Motion.Chase(size.X, _Followed.RectTransform.Size.X - less, share / Damping), size.Y);
    }

    void OnTabChanged(bool immediate)
    {
        _Followed = Target.Find(Target.SelectedTabId) is { Object.Active: true } tab ? tab : null;
        _Jumps |= immediate || Fade is { IsRunning: false, TargetFraction: <= 0 };
        Fade.Steer(_Followed is not null, immediate);
    }
}
