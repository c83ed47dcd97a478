namespace Vantor;

/// <summary>The running components of each hook that a frame calls, in execution order.</summary>
sealed class FrameHooks
{
    public HookList FirstFrame { get; } = new(Hook.FirstFrame);
    public HookList FixedStep { get; } = new(Hook.FixedStep);
    public HookList Frame { get; } = new(Hook.Frame);
    public HookList LateFrame { get; } = new(Hook.LateFrame);

    public void Enlist(Component component)
    {
        if (component.AwaitsFirstFrame)
            FirstFrame.Add(component);
        FixedStep.Add(component);
        Frame.Add(component);
        LateFrame.Add(component);
    }

    /// <summary>Goes on until none is left, since a first frame may bring further components.</summary>
    public void RunFirstFrames()
    {
        while (FirstFrame.HasNewcomers)
            FirstFrame.Run();
    }
}

/// <summary>
/// New components are added before a run and stopped ones are skipped during it, so a hook may switch anything on or off.
/// </summary>
sealed class HookList(Hook hook)
{
    readonly List<Component> _Members = [];
    readonly List<Component> _Newcomers = [];

    public bool HasNewcomers => _Newcomers.Count > 0;

    public void Add(Component component)
    {
        if (!component.Class.Overrides(hook) || (component.ListedFor & hook) != 0)
            return;
        component.ListedFor |= hook;
        _Newcomers.Add(component);
    }

    public void Run()
    {
        if (HasNewcomers)
        {
            _Members.AddRange(_Newcomers);
            _Newcomers.Clear();
            ComponentClass.Sort(_Members);
        }

        bool once = hook == Hook.FirstFrame;
        int kept = 0;
        for (int i = 0; i < _Members.Count; i++)
        {
            var component = _Members[i];
            if (component.IsRunning && component.AwaitsFirstFrame == once)
                component.Call(hook);
            if (once || !component.IsRunning)
            {
                component.ListedFor &= ~hook;
                continue;
            }

            // Usually nobody has left, and writing thousands of references takes longer than comparing as many numbers.
            if (kept != i)
                _Members[kept] = component;
            kept++;
        }

        _Members.RemoveRange(kept, _Members.Count - kept);
    }
}
