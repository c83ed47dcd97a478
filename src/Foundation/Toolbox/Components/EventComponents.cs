namespace TamberLib.Toolbox.Components;

/// <summary>Gives plain code the frames of its object.</summary>
public sealed class UpdateProvider : Component
{
    public event Action? OnUpdate;

    protected override void OnFrame() => OnUpdate.RaiseEach();
}

/// <summary>Tells plain code when the window is minimised and when it comes back.</summary>
public sealed class VantorEventsProvider : Component
{
    public event Action<bool>? OnApplicationPaused;

    protected override void OnPause(bool paused) => OnApplicationPaused.RaiseEach(paused);
}

/// <summary>Disposes something when its own object goes.</summary>
public sealed class DisposableHandler : Component
{
    public IDisposable? Content { get; set; }

    protected override void OnDestroyed() => Content?.Dispose();
}
