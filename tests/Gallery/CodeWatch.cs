using System.Reflection.Metadata;
using Zeph.Gallery;

[assembly: MetadataUpdateHandler(typeof(CodeWatch))]

namespace Zeph.Gallery;

/// <summary>Under <c>./play --gallery NAME --watch</c> the runtime applies saved code at once, and the scene is rebuilt.</summary>
static class CodeWatch
{
    /// <summary>Raised on one of the runtime's threads.</summary>
    public static event Action? Changed;

    internal static void UpdateApplication(Type[]? changedTypes) => Changed?.Invoke();
}
