namespace Quill.EcsView;

/// <summary>Which view configuration the entity's scene view is made from; 0 for none.</summary>
public struct View : IComponent
{
    public int ViewId;
}

/// <summary>A view id that is held back until the entity turns out to be the real copy of a projectile.</summary>
public struct ManualView : IComponent, IEnableable
{
    public int ViewId;
}

/// <summary>The view id of the item that a weapon fires as, when it borrows another item's model.</summary>
public struct SourceItemView : IComponent
{
    public int ViewId;
}

/// <summary>Keeps the view id of a destroyed entity until its view has been released.</summary>
public struct ViewCleanup : ICleanup
{
    public View View;
}
