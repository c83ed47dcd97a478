/*
 * Offers an empty OnLoad, which RookiePathTutorialService calls when its lesson completes.
 */
namespace Zeph.Tutorials;

/// <summary>Rookie-path soft tutorials.</summary>
[NotBuilt]
public sealed class RookiePathSoftTutorialService
{
    public void OnLoad() { }
}
