namespace Zeph.UI.Markers;

/// <summary>Knows whether a unit may have markers at all.</summary>
public interface IMarkerStatusProvider
{
    bool IsMarkerEnabled(uint gameId);
}
