namespace Zeph.Projectiles.Flight;

/// <summary>The steps of all projectiles in this frame, side by side: five systems in a row go over them.</summary>
sealed class FlightLog
{
    FlightStep[] _Steps = new FlightStep[512];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <summary>Adds a step to be filled in at its place; valid until the next is added.</summary>
    public ref SimulationStepData AddStep()
    {
        if (Count == _Steps.Length)
            Array.Resize(ref _Steps, Count * 2);
        return ref _Steps[Count++].Input.Data;
    }

    public Span<FlightStep> Steps(int first, int count) => _Steps.AsSpan(first, count);
}

/// <summary>A step as it is planned, and once it has been flown.</summary>
struct FlightStep
{
    public SimulationStepInput Input;
    public SimulationStepOutput Output;
}
