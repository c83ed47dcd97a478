namespace Quill.UI.Markers;

/// <summary>Whether the marker service moves its markers by itself every frame.</summary>
public enum UpdateMode { Manual, Auto }
