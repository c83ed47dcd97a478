namespace Quill.EcsView;

/// <summary>Names the view that shows the entity.</summary>
public class ViewAuthoring : Authoring
{
    public int Id;

    public override void Bake(Baker baker) => baker.Add(new View { ViewId = Id });
}

/// <summary>Names a view that only the real copy of a projectile gets.</summary>
public sealed class ManualViewAuthoring : ViewAuthoring
{
    public override void Bake(Baker baker)
    {
        baker.Add(new ManualView { ViewId = Id });
        baker.Add<View>();
    }
}
