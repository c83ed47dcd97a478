namespace Quill.Referee.Shooting;

/// <summary>Remembers the projectiles of shots that had no ammunition, so that their hits can be dropped.</summary>
public sealed class RejectionService : IService
{
    readonly ExpiringProjectileSet _RejectedProjectiles = new();

    public void RejectProjectile(uint projectileId) => _RejectedProjectiles.Add(projectileId);

    public void ClearRejection(uint projectileId) => _RejectedProjectiles.Remove(projectileId);

    public bool CheckRejection(uint projectileId) => _RejectedProjectiles.Contains(projectileId);
}
