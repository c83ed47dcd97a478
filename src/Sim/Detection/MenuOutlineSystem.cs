namespace Zeph.Detection;

/// <summary>Ships start outlined, and in the port nothing hides them.</summary>
public sealed class MenuOutlineSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ship in World.Each<ShipTag, OutlineTag>())
            World.Disable<OutlineTag>(ship);
    }
}
