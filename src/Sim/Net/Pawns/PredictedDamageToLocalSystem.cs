namespace Zeph.Net.Pawns;

/// <summary>The damage that the projectiles on their way to the player's ship will do.</summary>
public sealed class PredictedDamageToLocalSystem
{
    readonly Dictionary<uint, int> _Damages = [];

    public void RegisterDamage(uint damageSource, int amount) => _Damages[damageSource] = amount;

    public void UnregisterDamage(uint damageSource) => _Damages.Remove(damageSource);

    public int GetPredictedDamageAmount()
    {
        int sum = 0;
        foreach (int amount in _Damages.Values)
            sum += amount;
        return sum;
    }
}
