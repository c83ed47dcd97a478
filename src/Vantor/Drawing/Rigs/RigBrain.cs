namespace Vantor.Drawing.Rigs;

/// <summary>Makes the camera on its object show the highest-ranking <see cref="RigCamera"/>, and blends when that changes.</summary>
[ExecutionOrder(96)]
public sealed class RigBrain : Component
{
    readonly List<RigCamera> _Live = [];
    CameraState _Shown;

    /// <summary>Raised before the blend's first picture; a listener may change its duration and blender.</summary>
    public event Action<CameraBlend>? BlendCreated;

    /// <summary>Raised for every blend, even one without duration, unless another blend replaces it.</summary>
    public event Action<CameraBlend>? BlendFinished;

    /// <summary>The view jumps: to the first camera, or by a blend without duration.</summary>
    public event Action<RigCamera>? CameraCut;

    /// <summary>Real seconds that a blend takes unless a listener says otherwise.</summary>
    public float BlendSeconds { get; set; } = 0.5f;

    /// <summary>On, it moves only when <see cref="Step"/> is called; off, in every late frame.</summary>
    public bool StepsByHand { get; set; }

    /// <summary>The camera that is shown or is being blended to.</summary>
    public RigCamera? Active { get; private set; }
    public CameraBlend? Blend { get; private set; }

    /// <summary>What will be shown when the blend is over; without one, what is shown.</summary>
    public CameraState Goal => Active?.State ?? _Shown;

    /// <summary>Updates the view for one frame and raises all events. Without an enabled virtual camera the view stays.</summary>
    public void Step()
    {
        Blend?.Advance(App.Clock.RealDeltaTime);
        var highest = Highest();
        if (highest != Active)
            SwitchTo(highest);

        var finished = Blend is { IsDone: true } ? Blend : null;
        if (finished is not null)
            EndBlend();
        if (Active is not null)
            Show(Blend?.State ?? Active.State);
        TellCameras();

        if (finished is { Duration: <= 0 })
            CameraCut.RaiseEach(finished.To);
        if (finished is not null)
            BlendFinished.RaiseEach(finished);
    }

    /// <summary>Forgets the current view, so that the next step cuts to the highest-ranking camera.</summary>
    public void Forget()
    {
        EndBlend();
        Active = null;
        TellCameras();
    }

    protected override void OnLateFrame()
    {
        if (!StepsByHand)
            Step();
    }

    protected override void OnDisabled() => Forget();

    static RigCamera? Highest()
    {
        RigCamera? highest = null;
        foreach (var camera in RigCamera.All)
            if (highest is null || camera.Rank >= highest.Rank)
                highest = camera;
        return highest;
    }

    void SwitchTo(RigCamera? next)
    {
        // A plain blend continues beneath the new one. The view of a custom blender is frozen, since the blender is about to be cleared.
        IRigCamera? from = Blend switch
        {
            null => Active,
            { Blender: null } => Blend,
            _ => new StillView(_Shown),
        };
        var interrupted = Blend;
        EndBlend();
        Active = next;
        if (next is null)
        {
            if (interrupted is not null)
                BlendFinished.RaiseEach(interrupted);
        }
        else if (from is null)
            CameraCut.RaiseEach(next);
        else
        {
            Blend = new CameraBlend(from, next) { Duration = BlendSeconds };
            BlendCreated.RaiseEach(Blend);
        }
    }

    void EndBlend()
    {
        Blend?.Blender?.Clear();
        Blend = null;
    }

    void Show(CameraState state)
    {
        _Shown = state;
        Transform.SetPose(state.RawPosition, state.Orientation);
        Object.Get<Camera>()?.FieldOfView = state.FieldOfView;
    }

    void TellCameras()
    {
        if (Active is not null && !_Live.Contains(Active))
            _Live.Add(Active);
        for (int i = _Live.Count - 1; i >= 0; i--)
        {
            var camera = _Live[i];
            bool isLive = Blend?.Uses(camera) ?? camera == Active;
            camera.SetShown(isLive, Blend?.ShareOf(camera) ?? (isLive ? 1 : 0));
            if (!isLive)
                _Live.RemoveAt(i);
        }
    }

    sealed record StillView(CameraState State) : IRigCamera;
}
