/*
 * Answers true for any game id, without looking at it.
 */
namespace Zeph.UI.Markers;

/// <summary>Allows every marker.</summary>
public sealed class DefaultMarkerStatusProvider : IMarkerStatusProvider
{
    public bool IsMarkerEnabled(uint gameId) => true;
}
