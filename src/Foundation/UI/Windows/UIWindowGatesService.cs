namespace Zeph.UI.Windows;

/// <summary>Holds windows back behind named gates.</summary>
[NotBuilt]
public sealed class UIWindowGatesService
{
    public void SetGateEnabled(string gate, bool enabled) { }
}
