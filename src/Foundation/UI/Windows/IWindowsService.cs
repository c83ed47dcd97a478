namespace Quill.UI.Windows;

/// <summary>Opens, queues and closes windows.</summary>
[NotBuilt]
public interface IWindowsService;
