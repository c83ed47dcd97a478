using System.Diagnostics;
using Vantor.Bodies;

namespace Vantor.Entities;

/// <summary>The systems of one world in their order, with the playbacks between them.</summary>
public sealed class Schedule
{
    /// <summary>The weight of each frame in the smoothed times.</summary>
    const double Smoothing = 0.05;

    readonly World _World;
    readonly List<Step>[] _Phases = [[], [], []];
    readonly Dictionary<int, Changes> _Playbacks = [];

    internal Schedule(World world) => _World = world;

    /// <summary>Whether <see cref="Times"/> are taken; it costs a clock reading for each system that runs.</summary>
    public bool Measuring { get; set; }

    public IEnumerable<EntitySystem> All => Steps.Select(step => step.System).OfType<EntitySystem>();

    IEnumerable<Step> Steps => _Phases.SelectMany(steps => steps);

    [UnusedByGame]
    public T Get<T>() where T : EntitySystem =>
        All.OfType<T>().FirstOrDefault() ?? throw new InvalidOperationException($"{_World.Name} has no {typeof(T).Name}.");

    /// <summary>The changes that wait for the playback with this number.</summary>
    public Changes Playback(int number) =>
        _Playbacks.TryGetValue(number, out var changes) ? changes : _Playbacks[number] = new Changes(_World);

    /// <summary>Creates the systems that the table lists for one kind of world.</summary>
    /// <param name="world">The letter of this kind of world in the table.</param>
    /// <param name="only">Restricts the world to these classes and those of the engine, for tests.</param>
    public void Load(FrameTable table, char world = '*', IEnumerable<Type>? only = null)
    {
        var classes = (only?.Concat([typeof(TransformSystem), typeof(BodySystem)]) ?? EntityTypes.Systems).ToLookup(type => type.Name);
        var skipBelow = int.MaxValue;
        foreach (var line in table.Lines)
        {
            if (line.Depth > skipBelow)
                continue;

            skipBelow = line.IsIn(world) ? int.MaxValue : line.Depth;
            if (!line.IsIn(world))
                continue;

            if (line.Kind is not LineKind.System)
                _Phases[(int)line.Phase].Add(new Step(line, null, line.Kind is LineKind.Playback ? Playback(line.Playback) : null, []));
            else if (classes[line.Name].FirstOrDefault() is { } type)
                TryAdd(type, line, table.Source);
            else if (only is null)
                Log.Error($"{table.Source}, line {line.Number}: there is no system {line.Name}");
        }
    }

    /// <summary>Appends one system without a table, for tests and tools.</summary>
    [UnusedByGame]
    public T Add<T>(T system, Phase phase = Phase.Simulation) where T : EntitySystem
    {
        Add(system, new FrameLine(0, LineKind.System, system.GetType().Name, phase, 0));
        return system;
    }

    /// <summary>Smoothed processor time per frame of every phase (depth 0), group and system, in the order of the table.</summary>
    public List<SystemTime> Times()
    {
        List<SystemTime> times = [];
        foreach (var phase in Enum.GetValues<Phase>())
        {
            var steps = _Phases[(int)phase];
            times.Add(new SystemTime(phase.ToString(), 0, true, steps.Sum(step => step.Milliseconds)));
            foreach (var (index, step) in steps.Index())
            {
                var members = steps.Skip(index + 1).TakeWhile(member => member.Line.Depth > step.Line.Depth);
                var milliseconds = step.Milliseconds + members.Sum(member => member.Milliseconds);
                times.Add(new SystemTime(step.Line.Name, step.Line.Depth + 1, step.Line.Kind is LineKind.Group, milliseconds));
            }
        }

        return times;
    }

    /// <summary>All the bytes that the system has allocated while <see cref="Measuring"/>.</summary>
    [UnusedByGame]
    public long AllocatedBy(EntitySystem system) => Steps.Where(step => step.System == system).Sum(step => step.Allocated);

    internal void Run(Phase phase)
    {
        var steps = _Phases[(int)phase];
        var deltaTime = _World.DeltaTime;
        var steppedTime = _World.SteppedTime;
        for (var i = 0; i < steps.Count && !_World.IsDisposed; i++)
        {
            var step = steps[i];
            if (!step.IsDue || (step.Line.AfterSteps && steppedTime == 0))
                continue;

            _World.DeltaTime = step.Line.AfterSteps ? steppedTime : deltaTime;
            if (Measuring)
                step.RunMeasured();
            else
                step.Run();
        }

        _World.DeltaTime = deltaTime;
    }

    internal void EndFrame()
    {
        if (!Measuring)
            return;

        foreach (var steps in _Phases)
        {
            foreach (var step in steps)
            {
                step.Milliseconds += (step.Ticks * 1000.0 / Stopwatch.Frequency - step.Milliseconds) * Smoothing;
                step.Ticks = 0;
            }
        }
    }

    /// <summary>Destroys the last system first, so that views end while the bodies and clocks that they use still exist.</summary>
    internal void Destroy()
    {
        foreach (var system in All.Reverse().ToList())
        {
            try
            {
                system.Destroy();
            }
            catch (Exception exception)
            {
                Log.Error($"{system.GetType().Name} could not end", exception);
            }
        }
    }

    void TryAdd(Type type, FrameLine line, string source)
    {
        try
        {
            Add((EntitySystem)Activator.CreateInstance(type, nonPublic: true)!, line);
        }
        catch (Exception exception)
        {
            Log.Error($"{source}, line {line.Number}: {line.Name} could not start and is left out", exception);
        }
    }

    void Add(EntitySystem system, FrameLine line)
    {
        Store[] needs = [.. line.Needs.Select(name => _World.StoreOf(ComponentType.Of(EntityTypes.Component(name))))];
        var own = line.Playback == 0 ? new Changes(_World) : null;
        system.Create(_World, own ?? Playback(line.Playback));
        own?.PlayBack();
        _Phases[(int)line.Phase].Add(new Step(line, system, own, needs));
    }

    /// <summary>A system with the changes that it plays back itself, a playback point, or the heading of a group.</summary>
    sealed class Step(FrameLine line, EntitySystem? system, Changes? changes, Store[] needs)
    {
        public FrameLine Line => line;
        public EntitySystem? System => system;
        public long Ticks { get; set; }
        public long Allocated { get; private set; }
        public double Milliseconds { get; set; }

        public bool IsDue
        {
            get
            {
                foreach (var store in needs)
                {
                    if (store.SeenCount == 0)
                        return false;
                }

                return system?.Enabled ?? changes is not null;
            }
        }

        public void RunMeasured()
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            Run();
            Ticks += Stopwatch.GetTimestamp() - start;
            Allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
        }

        public void Run()
        {
            try
            {
                system?.Update();
                changes?.PlayBack();
            }
            catch (Exception exception)
            {
                changes?.Discard();
                Log.Once(line.Name, exception);
            }
        }
    }
}

/// <summary>The processor time that a phase, group or system takes per frame.</summary>
public readonly record struct SystemTime(string Name, int Depth, bool IsGroup, double Milliseconds);
