using System.Reflection.Metadata;
using Zeph.Gallery;

[assembly: MetadataUpdateHandler(typeof(CodeWatch))]

namespace Zeph.Gallery;

/// <summary>Under <c>./play --gallery NAME --watch</c> the runtime takes saved code at once; the scene is then built anew.</summary>
static class CodeWatch
{
    /// <summary>Raised on a thread of the runtime's.</summary>
    public static event Action? Changed;

    internal static void UpdateApplication(Type[]? changedTypes) => Changed?.Invoke();
}
