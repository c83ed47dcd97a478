using Zeph.UI.Markers;

namespace Zeph.Markers;

/// <summary>Markers that a signal switches on and off.</summary>
[NotBuilt]
public sealed class EnablableMarkerStatusProvider : IMarkerStatusProvider;
