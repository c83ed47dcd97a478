namespace Zeph.Core;

/// <summary>Pulls in proportion to the distance left and brakes in proportion to the speed of approach.</summary>
public record struct PIDController(float P, float D)
{
    public readonly float Step(float distance, float speed) => P * distance - D * speed;
}
