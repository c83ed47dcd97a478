using Vantor.Interface;

namespace TamberLib.UI.Library;

/// <summary>Fades the group on its object linearly in and out, and deactivates the object when it is invisible.</summary>
public sealed class CanvasGroupFader : Widget
{
    float _TargetAlpha;

    /// <summary>Real seconds for a whole fade.</summary>
    public float SmoothTime { get; init; } = 1;
    public float CurrentAlpha => Group.Alpha;

    CanvasGroup Group => field ??= Object.GetOrAdd<CanvasGroup>();

    public void SetActive(bool active)
    {
        _TargetAlpha = active ? 1 : 0;
        Group.BlocksPointer = active;
        if (active && !Object.Active)
            Group.Shown(true).Alpha = 0;
    }

    [UnusedByGame]
    public void SetActiveNow(bool active)
    {
        SetActive(active);
        Group.Shown(active).Alpha = _TargetAlpha;
    }

    protected override void OnFrame()
    {
        Group.Alpha = Maths.MoveTowards(Group.Alpha, _TargetAlpha, FrameSeconds / SmoothTime);
        Object.Active = Group.Alpha > 0 || _TargetAlpha > 0;
    }
}
