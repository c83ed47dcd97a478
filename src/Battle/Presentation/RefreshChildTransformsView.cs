namespace Zeph.Presentation;

/// <summary>Turns parts of a model as the entity's children stand.</summary>
[NotBuilt]
public sealed class RefreshChildTransformsView : ViewPart
{
    public List<Transform> ChildViews { get; set; } = [];
}
