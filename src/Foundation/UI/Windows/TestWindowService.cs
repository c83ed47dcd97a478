namespace Zeph.UI.Windows;

/// <summary>Opens the example window.</summary>
[NotBuilt]
public sealed class TestWindowService;
