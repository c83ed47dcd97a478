namespace Quill.Toolbox;

/// <summary>Passes the frame events to services, and runs their routines. There is only one, which outlives every scene.</summary>
/// <remarks>
/// If a subscriber throws, that is logged and the others still run. Changes while an event is raised apply from the next one.
/// </remarks>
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
