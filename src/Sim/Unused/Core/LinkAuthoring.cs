namespace Zeph.Core;

/// <summary>Names the object that this one belongs to.</summary>
[UnusedByGame]
public sealed class OwnerDataAuthoring : Authoring
{
    public SceneObject? Owner;

    public override void Bake(Baker baker) => baker.Add(new OwnerData { Entity = baker.EntityOf(Owner) });
}

/// <summary>Hangs a weapon's view on a bone of its pawn's view.</summary>
[UnusedByGame]
public sealed class BoneOnViewDataAuthoring : Authoring
{
    public string BoneId = "";

    public override void Bake(Baker baker)
    {
        if (BoneId != "")
            baker.Add(new BoneOnViewData { BoneId = BoneId });
    }
}

/// <summary>Lists the children whose views follow this object's view.</summary>
[UnusedByGame]
public sealed class ChildEntityViewsAuthoring : Authoring
{
    public List<SceneObject> Childs = [];

    public override void Bake(Baker baker)
    {
        if (Childs.Count > 0)
            baker.AddBuffer(Childs.Select(child => new ChildEntityViewElement { Entity = baker.EntityOf(child) }));
    }
}
