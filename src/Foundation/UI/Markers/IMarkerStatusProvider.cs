namespace Zeph.UI.Markers;

/// <summary>Says which markers are shown.</summary>
[NotBuilt]
public interface IMarkerStatusProvider;
