namespace TamberLib.Toolbox.Components;

/// <summary>Passes the frame events of its object to plain code.</summary>
public sealed class UpdateProvider : Component
{
    public event Action? OnUpdate;

    protected override void OnFrame() => OnUpdate.RaiseEach();
}

/// <summary>Disposes something when its own object goes.</summary>
public sealed class DisposableHandler : Component
{
    public IDisposable? Content { get; set; }

    protected override void OnDestroyed() => Content?.Dispose();
}
