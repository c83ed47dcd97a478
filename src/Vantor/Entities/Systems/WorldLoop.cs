namespace Vantor.Entities;

/// <summary>The worlds that the frame steps.</summary>
public sealed class WorldLoop : IDisposable
{
    readonly List<World> _Running = [];
    readonly List<World> _Joining = [];

    public IReadOnlyList<World> Running => _Running;

    /// <summary>The world runs from the next frame on, until it is disposed.</summary>
    public void Run(World world)
    {
        if (!_Running.Contains(world) && !_Joining.Contains(world))
            _Joining.Add(world);
    }

    /// <summary>Disposes the worlds that still run.</summary>
    public void Dispose()
    {
        foreach (var world in _Running.Concat(_Joining).ToList())
            world.Dispose();
    }

    internal void BeginFrame(float deltaTime)
    {
        _Running.AddRange(_Joining);
        _Joining.Clear();
        _Running.RemoveAll(static world => world.IsDisposed);
        foreach (var world in _Running)
            world.BeginFrame(deltaTime);
    }

    internal void FixedStep(float step)
    {
        foreach (var world in _Running)
            world.RunFixedStep(step);
    }

    internal void EndFrame()
    {
        foreach (var world in _Running)
            world.EndFrame();
    }
}
