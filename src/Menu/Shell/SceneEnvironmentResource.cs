namespace Zeph.Shell;

/// <summary>Lists the places of the harbour at which a holiday's decoration can stand.</summary>
public sealed class SceneEnvironmentResource : Component
{
    public IReadOnlyList<SceneObject> EventEmptyObjects { get; init; } = [];
}
