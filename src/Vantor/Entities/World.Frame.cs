namespace Vantor.Entities;

public sealed partial class World
{
    const float FixedStep = Clock.FixedDeltaTime;

    float _FrameTime;
    double _Unstepped;

    /// <summary>How many seconds the frame is ahead of the last fixed step.</summary>
    internal float SinceFixedStep { get; private set; }

    /// <summary>Seconds of the frame's fixed steps; the initialisation, which runs before them, still reads those of the last frame.</summary>
    public float SteppedTime { get; private set; }

    /// <summary>Makes the world part of this thread's frames from the next one on, until it is disposed.</summary>
    public void Run() => App.Current.Worlds.Run(this);

    /// <summary>One whole frame of a world that does not <see cref="Run"/>, with the fixed steps that are due.</summary>
    [UnusedByGame]
    public void Step(float deltaTime = FixedStep)
    {
        deltaTime = Math.Min(deltaTime, Clock.MaxFixedSteps * FixedStep);
        BeginFrame(deltaTime);

        // Without the allowance, two frames of 1/60 s could fall a rounding error short of a step.
        _Unstepped += deltaTime;
        while (_Unstepped >= FixedStep - 1e-6)
        {
            RunFixedStep();
            _Unstepped -= FixedStep;
        }

        EndFrame((float)_Unstepped);
    }

    internal void BeginFrame(float deltaTime)
    {
        _FrameTime = deltaTime;
        DeltaTime = deltaTime;
        ElapsedTime += deltaTime;
        Systems.Run(Phase.Initialisation);
        SteppedTime = 0;
    }

    internal void RunFixedStep()
    {
        DeltaTime = FixedStep;
        SteppedTime += FixedStep;
        Systems.Run(Phase.Fixed);
        DeltaTime = _FrameTime;
    }

    internal void EndFrame(float sinceFixedStep)
    {
        SinceFixedStep = sinceFixedStep;
        Systems.Run(Phase.Simulation);
        Systems.EndFrame();
        RecycleNumbers();
    }
}
