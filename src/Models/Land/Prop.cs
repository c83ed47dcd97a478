namespace Zeph.Models.Land;

/// <summary>A thing that maps are strewn with. What grows comes first; from <see cref="House"/> on, people have made it.</summary>
public enum Prop
{
    Tree, Fir, Palm, Pine, Cypress, Bush, Snag, Reeds, Boulder, Crag, Kelp, Coral,
    House, Cottage, Cabin, Hut, Shed, Boat, SaltHeap, DryingRack, Wall,
}

public static class Props
{
    public static bool IsBuilt(this Prop prop) => prop >= Prop.House;
}
