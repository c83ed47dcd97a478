namespace Quill.UI.Windows;

/// <summary>The stack and the queue of windows.</summary>
[NotBuilt]
public sealed class UIWindowsService<THostProcessor> : IWindowsService;
