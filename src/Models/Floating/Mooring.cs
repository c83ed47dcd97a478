using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Models.Floating;

/// <summary>A slack chain that brings a floating thing back when a hull has pushed it away.</summary>
public sealed class Mooring : Component
{
    /// <summary>How hard the chain pulls: m/s² for each metre beyond its length, and the most in m/s².</summary>
    const float Pull = 0.06f, MaxPull = 0.5f;

    public required Vector2 Place { get; init; }

    /// <summary>Metres.</summary>
    public required float Length { get; init; }

    protected override void OnFixedStep()
    {
        if (Object.Get<SceneEntity>() is not { World.IsDisposed: false } owner)
            return;
        var body = new Body(owner.World, owner.Entity);
        var away = Place - body.Transform.Position.XZ();
        float beyond = away.Length() - Length;
        if (beyond > 0)
            body.Velocity.Linear += (away.Normalized() * MathF.Min(beyond * Pull, MaxPull) * Clock.FixedDeltaTime).AtHeight(0);
    }
}
