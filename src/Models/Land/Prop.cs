namespace Zeph.Models.Land;

/// <summary>A thing that is scattered over maps. Natural things come first, man-made ones from <see cref="House"/> on.</summary>
public enum Prop
{
    Tree, Fir, Palm, Pine, Cypress, Bush, Snag, Reeds, Boulder, Crag, Kelp, Coral,
    House, Cottage, Cabin, Hut, Shed, Boat, SaltHeap, DryingRack, Wall,
}

public static class Props
{
    public static bool IsManMade(this Prop prop) => prop >= Prop.House;
}
