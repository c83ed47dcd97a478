namespace Vantor.Entities;

public sealed partial class World
{
    /// <summary>The usual length of a fixed step, in seconds.</summary>
    public const float FixedStep = 1f / 30;

    const int MaxFixedSteps = 8;

    float _FrameTime;
    double _Unstepped;

    /// <summary>One whole frame of this world alone, with the fixed steps that are due: for tests and worlds without a frame loop.</summary>
    public void Step(float deltaTime = FixedStep)
    {
        deltaTime = Math.Min(deltaTime, MaxFixedSteps * FixedStep);
        BeginFrame(deltaTime);

        // Without the allowance, two frames of 1/60 s could fall a rounding error short of a step.
        for (_Unstepped += deltaTime; _Unstepped >= FixedStep - 1e-6; _Unstepped -= FixedStep)
            RunFixedStep(FixedStep);
        EndFrame();
    }

    internal void BeginFrame(float deltaTime)
    {
        DeltaTime = _FrameTime = deltaTime;
        ElapsedTime += deltaTime;
        Systems.Run(Phase.Initialisation);
    }

    internal void RunFixedStep(float step)
    {
        DeltaTime = step;
        Systems.Run(Phase.Fixed);
        DeltaTime = _FrameTime;
    }

    internal void EndFrame()
    {
        Systems.Run(Phase.Simulation);
        Systems.EndFrame();
        RecycleNumbers();
    }
}
