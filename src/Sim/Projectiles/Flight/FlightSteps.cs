namespace Zeph.Projectiles.Flight;

/// <summary>One projectile's steps in this frame. A movement model flies them; the sea and the casts then look at them.</summary>
readonly ref struct FlightSteps
{
    readonly Span<SimulationStepInput> _Inputs;
    readonly Buffer<SimulationStepOutput> _Outputs;
    readonly ref SimulationResultData _Result;

    public FlightSteps(World world, Entity projectile)
    {
        _Inputs = world.Buffers<SimulationStepInput>()[projectile].Span;
        _Outputs = world.Buffers<SimulationStepOutput>()[projectile];
        _Result = ref world.Column<SimulationResultData>()[projectile];
    }

    /// <summary>The steps that were flown and still count: none follows the one in which the flight ended.</summary>
    public int Count => Math.Min(_Outputs.Count, _Result.ResultStepIndex + 1);

    public ref readonly SimulationStepData StartOf(int step) => ref step == 0 ? ref _Inputs[0].Data : ref _Outputs[step - 1].Data;

    public ref SimulationStepData OutcomeOf(int step) => ref _Outputs[step].Data;

    /// <summary>The sea shortens the step in which a projectile dives too deep.</summary>
    public ref int TicksOf(int step) => ref _Inputs[step].Data.DeltaTicks;

    /// <summary>Where the straight line ends along which a step is tested, however the projectile curves.</summary>
    public Vector3 ReachOf(int step)
    {
        ref readonly var start = ref StartOf(step);
        return start.Position + start.Velocity * TicksOf(step).TicksToSeconds();
    }

    public void StopAt(int step) => _Result.ResultStepIndex = step;

    /// <summary>Hands out each step with the state at its start and its times filled in; the movement model moves it on.</summary>
    public Walk Fly() => new(_Inputs, _Outputs);

    /// <summary>One pass of a movement model over the steps.</summary>
    public ref struct Walk(Span<SimulationStepInput> inputs, Buffer<SimulationStepOutput> outputs)
    {
        readonly Span<SimulationStepInput> _Inputs = inputs;
        int _Index = -1;

        public readonly ref SimulationStepData Current => ref outputs[_Index].Data;

        public readonly Walk GetEnumerator() => this;

        public bool MoveNext()
        {
            if (++_Index >= _Inputs.Length)
                return false;

            ref readonly var input = ref _Inputs[_Index].Data;
            ref var step = ref outputs.Append().Data;
            step = _Index == 0 ? input : outputs[_Index - 1].Data;
            step.DeltaTicks = input.DeltaTicks;
            step.MovementDeltaTicks = input.MovementDeltaTicks;
            step.ExistenceTimeTicks += input.DeltaTicks;
            step.UnderWater = false;
            step.WaterEntrancePoint = step.WaterEntranceNormal = Vector3.Zero;
            return true;
        }
    }
}
