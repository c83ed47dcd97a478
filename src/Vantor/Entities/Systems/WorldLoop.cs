namespace Vantor.Entities;

/// <summary>The worlds that the frame steps.</summary>
public sealed class WorldLoop
{
    readonly List<World> _Running = [];
    readonly List<World> _Joining = [];

    public IReadOnlyList<World> Running => _Running;

    internal void Run(World world)
    {
        if (!_Running.Contains(world) && !_Joining.Contains(world))
            _Joining.Add(world);
    }

    internal void DisposeAll()
    {
        foreach (var world in _Running.Concat(_Joining).ToList())
            world.Dispose();
        World.Current?.Dispose();
    }

    internal void BeginFrame(float deltaTime)
    {
        _Running.AddRange(_Joining);
        _Joining.Clear();
        _Running.RemoveAll(static world => world.IsDisposed);
        foreach (var world in _Running)
            world.BeginFrame(deltaTime);
    }

    internal void FixedStep()
    {
        foreach (var world in _Running)
            world.RunFixedStep();
    }

    internal void EndFrame(float sinceFixedStep)
    {
        foreach (var world in _Running)
            world.EndFrame(sinceFixedStep);
    }
}
