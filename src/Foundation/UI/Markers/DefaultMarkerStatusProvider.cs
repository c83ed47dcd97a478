namespace Zeph.UI.Markers;

/// <summary>Shows every marker.</summary>
[NotBuilt]
public sealed class DefaultMarkerStatusProvider : IMarkerStatusProvider;
