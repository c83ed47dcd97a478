namespace Vantor.Drawing.Rigs;

/// <summary>A virtual camera: a pose and a lens that the <see cref="RigBrain"/> shows while no enabled one ranks higher.</summary>
public sealed class RigCamera : Component, IRigCamera
{
    const float ShakesPerSecond = 9;

    PostVolume? _Volume;
    CameraState _LastState;

    /// <summary>Of cameras with equal priority, the one that was enabled or raised last wins.</summary>
    public int Priority
    {
        get;
        set
        {
            if (value > field && All.Remove(this))
                All.Add(this);
            field = value;
        }
    }

    /// <summary>Off, the camera ranks as 0 whatever its priority.</summary>
    public bool PriorityCounts { get; set; } = true;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>If set, the view points at it, however the object is turned.</summary>
    public Transform? LookAt { get; set; }

    /// <summary>How hard the view shakes, in degrees.</summary>
    public float NoiseGain { get; set; }

    /// <summary>Changes the picture while this camera is shown, and fades with a blend.</summary>
    public PostEffects? Volume { get; set; }
    public float VolumeWeight { get; set; } = 1;

    /// <summary>Whether the camera was shown, alone or in a blend, in the brain's last step.</summary>
    public bool IsLive { get; private set; }

    /// <summary>A camera that was destroyed in the middle of a blend keeps its last view.</summary>
    public CameraState State
    {
        get
        {
            if (IsDestroyed)
                return _LastState;
            var orientation = LookAt is { IsDestroyed: false } aim
                ? Rotations.Look(aim.Position - Transform.Position)
                : Transform.Rotation;
            return _LastState = new CameraState(Transform.Position, orientation, FieldOfView) { Shake = Shake() };
        }
    }

    internal static List<RigCamera> All => Graphics.Current.RigCameras;
    internal int Rank => PriorityCounts ? Priority : 0;

    internal void SetShown(bool isLive, float share)
    {
        IsLive = isLive;
        if (Volume is not null && !IsDestroyed)
        {
            _Volume ??= Object.Add(new PostVolume());
            _Volume.Effects = Volume;
        }

        _Volume?.Weight = Volume is null ? 0 : VolumeWeight * share;
    }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);

    Vector3 Shake()
    {
        if (NoiseGain == 0)
            return Vector3.Zero;
        float time = (float)(App.Clock.GameTime % 1000) * ShakesPerSecond;
        return new Vector3(Sway(1), Sway(2), Sway(3) / 2) * NoiseGain;

        float Sway(int axis) => (Noise.Perlin(time, 0.37f, axis) - 0.5f) * 3;
    }
}
