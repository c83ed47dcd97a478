namespace Zeph.Net.Shooting;

/// <summary>Turns shots into projectiles. So far it only knows which projectiles have done their damage.</summary>
[NotBuilt]
public sealed class ShootService
{
    readonly HashSet<uint> _HandledHits = [];

    public bool IsHitHandled(uint projectileId) => _HandledHits.Contains(projectileId);

    public void SetHitHandled(uint projectileId) => _HandledHits.Add(projectileId);
}
