using Quill.Services;

namespace Zeph.UI.Windows;

/// <summary>Holds back windows behind named gates. An unknown gate id is ignored.</summary>
public sealed class UIWindowGatesService : IUnloadableService
{
    [Dependency] readonly Container _Container = null!;

    readonly Dictionary<string, UIWindowGate> _Gates = [];

    /// <param name="mustWait">While this returns true, only urgent windows open.</param>
    public void AddGate(string gateId, Func<bool>? mustWait = null)
    {
        var gate = new UIWindowGate(mustWait);
        _Gates.Add(gateId, gate);
        _Container.BuildUp(gate);
    }

    /// <summary>False when there is no such gate.</summary>
    public bool RegisterWindowRequest(string gateId, UIWindowGateRequest request)
    {
        _Gates.GetValueOrDefault(gateId)?.RegisterWindowRequest(request);
        return _Gates.ContainsKey(gateId);
    }

    public void ActivateGate(string gateId) => _Gates.GetValueOrDefault(gateId)?.ActivateGate();

    public void ClearGate(string gateId) => _Gates.GetValueOrDefault(gateId)?.ClearGate();

    public void SetGateEnabled(string gateId, bool enabled) => _Gates.GetValueOrDefault(gateId)?.Enabled = enabled;

    public void Unload()
    {
        foreach (var gate in _Gates.Values)
            gate.EndPass();
    }
}
