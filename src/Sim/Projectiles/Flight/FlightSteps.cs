namespace Zeph.Projectiles.Flight;

/// <summary>One projectile's steps in this frame. A movement model flies them; the sea and the casts then look at them.</summary>
readonly ref struct FlightSteps
{
    readonly Span<FlightStep> _Steps;
    readonly ref SimulationResultData _Result;

    public FlightSteps(World world, Entity projectile)
    {
        _Result = ref world.Column<SimulationResultData>()[projectile];
        if (_Result.Log is { } log)
            _Steps = log.Steps(_Result.FirstStep, _Result.PlannedSteps);
    }

    /// <summary>The steps that were flown and still count: none follows the one in which the flight ended.</summary>
    public int Count => Math.Min(_Result.FlownSteps, _Result.ResultStepIndex + 1);

    public ref readonly SimulationStepData StartOf(int step) => ref step == 0 ? ref _Steps[0].Input.Data : ref OutcomeOf(step - 1);

    public ref SimulationStepData OutcomeOf(int step) => ref _Steps[step].Output.Data;

    /// <summary>The sea shortens the step in which a projectile dives too deep.</summary>
    public ref int TicksOf(int step) => ref _Steps[step].Input.Data.DeltaTicks;

    /// <summary>The end of the straight line along which a step is tested, however the projectile curves.</summary>
    public Vector3 ReachOf(int step)
    {
        ref readonly var start = ref StartOf(step);
        return start.Position + start.Velocity * TicksOf(step).TicksToSeconds();
    }

    public void StopAt(int step) => _Result.ResultStepIndex = step;

    /// <summary>Hands out each step with the state at its start and its times filled in; the movement model moves it on.</summary>
    public Enumerator Fly() => new(_Steps, ref _Result.FlownSteps);

    /// <summary>One pass of a movement model over the steps.</summary>
    public ref struct Enumerator(Span<FlightStep> steps, ref int flown)
    {
        readonly Span<FlightStep> _Steps = steps;
        readonly ref int _Flown = ref flown;
        int _Index = -1;

        public readonly ref SimulationStepData Current => ref _Steps[_Index].Output.Data;

        public readonly Enumerator GetEnumerator() => this;

        public bool MoveNext()
        {
            if (++_Index >= _Steps.Length)
                return false;

            ref readonly var input = ref _Steps[_Index].Input.Data;
            ref var step = ref Current;
            step = _Index == 0 ? input : _Steps[_Index - 1].Output.Data;
            step.DeltaTicks = input.DeltaTicks;
            step.MovementDeltaTicks = input.MovementDeltaTicks;
            step.ExistenceTimeTicks += input.DeltaTicks;
            step.UnderWater = false;
            step.WaterEntrancePoint = step.WaterEntranceNormal = Vector3.Zero;
            _Flown = _Index + 1;
            return true;
        }
    }
}
