namespace Zeph.Projectiles.Flight;

/// <summary>Cuts the time that a projectile has to fly in this frame into steps; its launch delay uses up the first of them.</summary>
public sealed class AddSimulationStepSystem : EntitySystem
{
    /// <summary>A clock that jumps further than this is not followed: the rest of the jump is lost to the flight.</summary>
    public const int MaxTicksPerFrame = 10_000;

    /// <summary>After a long pause the steps grow longer instead of more.</summary>
    const int MaxSteps = 250;

    static readonly Query _Simulated = Query.All<SimulationResultData, ProjectileTimings>().None<DebugTag, OnlyViewTag, RemoveTag>();

    readonly FlightLog _Log = new();

    protected override void OnUpdate()
    {
        _Log.Clear();
        var reached = World.Column<CurrentTimestampData>();
        var wanted = World.Column<TargetTimestampData>();
        var timings = World.Column<ProjectileTimings>();
        var delays = World.Column<ProjectileDelayMovementData>();
        var results = World.Column<SimulationResultData>();
        var state = new FlightState(World);
        foreach (var projectile in World.Each(_Simulated))
        {
            int remaining = Math.Min(Maths.TicksBetween(reached[projectile].Timestamp, wanted[projectile].Timestamp), MaxTicksPerFrame);
            int longest = Math.Max(timings[projectile].MaxDeltaTime.SecondsToTicks(), remaining / MaxSteps + 1);

            ref int delay = ref delays[projectile].DelayTicks;
            int first = _Log.Count;
            while (remaining > 0)
            {
                ref var step = ref _Log.AddStep();
                step.DeltaTicks = Math.Min(remaining, longest);
                step.MovementDeltaTicks = Math.Max(step.DeltaTicks - delay, 0);
                delay = Math.Max(delay - step.DeltaTicks, 0);
                remaining -= longest;
            }

            int count = _Log.Count - first;
            results[projectile] = new() { ResultStepIndex = count - 1, Log = _Log, FirstStep = first, PlannedSteps = count };

            // The first step starts from where the projectile is; each further one from the outcome of the last.
            if (count > 0)
                state.Read(projectile, ref _Log.Steps(first, count)[0].Input.Data);
        }
    }
}
