namespace Zeph.UI.Windows;

/// <summary>Puts windows on the screen.</summary>
[NotBuilt]
public sealed class ZephWindowsHostProcessor;
