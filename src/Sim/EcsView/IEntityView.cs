namespace Quill.EcsView;

/// <summary>
/// A part of an entity's view. Views are pooled, so a part sets itself up wholly for each entity and keeps nothing after it.
/// </summary>
public interface IEntityView
{
    void InitializeView(World world, Entity entity);

    void UpdateView(World world, Entity entity);

    /// <summary>The entity may be destroyed by now: only its clean-up components are sure to be there.</summary>
    void CleanUpView(World world, Entity entity);
}
