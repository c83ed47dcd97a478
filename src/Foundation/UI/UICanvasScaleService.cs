namespace Zeph.UI;

/// <summary>Sets the size of the interface.</summary>
[NotBuilt]
public sealed class UICanvasScaleService;
