namespace Quill.UI.Markers;

/// <summary>Whether the marker service updates its markers automatically every frame.</summary>
public enum UpdateMode { Manual, Auto }
