namespace Zeph.Audio;

/// <summary>The situation of the player's unit, as far as the music cares.</summary>
/// <param name="NearestEnemy">Metres to the nearest visible enemy.</param>
/// <param name="Health">A share of the full health.</param>
public readonly record struct Tension(
    float NearestEnemy, double SecondsSinceDamage, bool IsMissileComing, float Health, float SecondsLeft);

/// <summary>
/// A number from 0 to 1 that rises at once with the danger and falls only after a calm, so that the music does not flicker.
/// </summary>
public sealed class MusicIntensity
{
    const float NearMetres = 125, CloseMetres = 60, LowHealth = 0.3f;
    const float FreshDamageSeconds = 10, LastSeconds = 60, CalmSeconds = 15, SilentBelow = 0.15f;
    const float ForNear = 0.3f, ForClose = 0.45f, ForDamage = 0.3f, ForMissile = 0.2f, ForLowHealth = 0.15f, MinAtTheEnd = 0.5f;

    double _LastReached;

    public float Value { get; private set; }

    /// <summary>The factor on the upper part of the battle's music.</summary>
    public float Volume => Value < SilentBelow ? 0 : Maths.SmoothStep(0, 1, Value);

    public void Follow(Tension tension, double now)
    {
        float value = tension.NearestEnemy switch { <= CloseMetres => ForClose, <= NearMetres => ForNear, _ => 0 };
        if (tension.SecondsSinceDamage <= FreshDamageSeconds)
            value += ForDamage;
        if (tension.IsMissileComing)
            value += ForMissile;
        if (tension.Health < LowHealth)
            value += ForLowHealth;
        value = Math.Clamp(value, tension.SecondsLeft <= LastSeconds ? MinAtTheEnd : 0, 1);

        if (value < Value && now - _LastReached < CalmSeconds)
            return;
        Value = value;
        _LastReached = now;
    }
}
