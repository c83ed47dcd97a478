namespace Vantor.Interface;

/// <summary>A progress bar that moves smoothly to its value. A lost part can stay white for a moment before it shrinks.</summary>
public sealed class Bar : Widget, IFillable
{
    float _LossAge;
    float _LossFrom;
    bool _WasShown;

    public required Shape Filling { get; init; }
    public Shape? Loss { get; init; }

    public float Value
    {
        get;
        set
        {
            value = Maths.Clamp01(value);
            if (value < field && Loss is not null)
            {
                _LossAge = 0;
                _LossFrom = Math.Max(Loss.Fill, Filling.Fill);
            }

            field = value;
            if (!_WasShown)
                Snap();
        }
    }

    /// <summary>The share that is shown. Setting it also sets the value.</summary>
    public float Fill
    {
        get => Filling.Fill;
        set
        {
            Value = value;
            Snap();
        }
    }

    /// <summary>Shows the value at once.</summary>
    public void Snap()
    {
        Filling.Fill = Value;
        _LossFrom = 0;
        Loss?.Fill = 0;
    }

    protected override void OnEnabled() => Snap();

    protected override void OnDisabled() => _WasShown = false;

    protected override void OnLateFrame()
    {
        _WasShown = true;
        _LossAge += FrameSeconds;
        Filling.Fill = Motion.Chase(Filling.Fill, Value, FrameSeconds);
        float run = (_LossAge - Motion.LossStay) / Motion.LossRun;
        Loss?.Fill = run < 1 && _LossFrom > Value ? Maths.Lerp(_LossFrom, Value, run) : 0;
    }
}
