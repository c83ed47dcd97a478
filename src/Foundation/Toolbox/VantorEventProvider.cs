namespace Quill.Toolbox;

/// <summary>Gives services the frame's events, and hosts their routines. There is one, and it outlives every scene.</summary>
/// <remarks>A subscriber that throws is logged and the others still run. Changes during a raise count from the next one.</remarks>
public sealed class VantorEventProvider : Component
{
    public event Action? OnUpdate, OnLateUpdate, OnFixedUpdate, OnAppQuit, OnGizmos;
    public event Action<bool>? OnAppPause, OnAppFocus;

    protected override void OnEnabled()
    {
        App.Frame += RaiseUpdate;
        App.LateFrame += RaiseLateUpdate;
        App.FixedStep += RaiseFixedUpdate;
        App.Gizmos += RaiseGizmos;
    }

    protected override void OnDisabled()
    {
        App.Frame -= RaiseUpdate;
        App.LateFrame -= RaiseLateUpdate;
        App.FixedStep -= RaiseFixedUpdate;
        App.Gizmos -= RaiseGizmos;
    }

    protected override void OnPause(bool paused) => OnAppPause.RaiseEach(paused);
    protected override void OnFocus(bool focused) => OnAppFocus.RaiseEach(focused);
    protected override void OnQuit() => OnAppQuit.RaiseEach();

    void RaiseUpdate() => OnUpdate.RaiseEach();
    void RaiseLateUpdate() => OnLateUpdate.RaiseEach();
    void RaiseFixedUpdate() => OnFixedUpdate.RaiseEach();
    void RaiseGizmos() => OnGizmos.RaiseEach();
}
