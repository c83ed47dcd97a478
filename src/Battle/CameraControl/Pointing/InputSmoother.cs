namespace Zeph.CameraControl;

/// <summary>Spreads a movement over the next frames. All of it arrives, however uneven the frames are.</summary>
struct InputSmoother
{
    float _Owed;

    /// <summary>Takes this frame's raw movement and returns the part that is due now.</summary>
    public float Next(float movement, float ratePerSecond)
    {
        _Owed += movement;
        float due = _Owed * Maths.Clamp01(ratePerSecond * Clock.Current.RealDeltaTime);
        _Owed -= due;
        return due;
    }
}
