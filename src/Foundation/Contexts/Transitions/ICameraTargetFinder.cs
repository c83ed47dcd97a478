namespace Zeph.Contexts.Transitions;

/// <summary>Finds the camera's target, for the flights of the transitions.</summary>
public interface ICameraTargetFinder
{
    /// <summary>The view of the entity with the camera's target tag; null when there is no such entity or it has no view.</summary>
    Transform? Find();
}
