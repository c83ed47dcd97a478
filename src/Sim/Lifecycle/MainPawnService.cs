namespace Zeph.Lifecycle;

/// <summary>Knows which entities are the ships of players, dead ones included.</summary>
public sealed class MainPawnService
{
    readonly HashSet<Entity> _MainPawns = [];

    public void RegisterMainPawn(Entity pawn) => _MainPawns.Add(pawn);

    [UnusedByGame]
    public bool IsMainPawn(Entity entity) => _MainPawns.Contains(entity);
}
