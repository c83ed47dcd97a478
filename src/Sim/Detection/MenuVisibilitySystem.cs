namespace Zeph.Detection;

/// <summary>Shows every ship and pawn to the local player, where no detection decides it.</summary>
public sealed class MenuVisibilitySystem : EntitySystem
{
    static readonly Query _Ships = Query.All<ShipTag>().None<LocalVisibleTag>();
    static readonly Query _Pawns = Query.All<PawnTag>().None<LocalVisibleTag>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
            World.Add<LocalVisibleTag>(ship);
        foreach (var pawn in World.Each(_Pawns))
            World.Add<LocalVisibleTag>(pawn);
    }
}
