using Quill.Rendering.Effects;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>Burning decoys, each of which draws its own line of smoke.</summary>
public sealed class FlareEffect : AttachedParticleEffect
{
    const float PuffsInFirstSecond = 34;

    public required ParticleSystem _Decoys, _Smoke;

    protected override void OnFrame()
    {
        float deltaTime = App.Clock.DeltaTime;
        foreach (var decoy in _Decoys.Particles)
        {
            // Decoys slow down, so even steps of the root of their age are spaced about evenly along their path.
            float age = decoy.Lifetime - decoy.RemainingLifetime;
            for (int puff = PuffsAt(age - deltaTime) + 1; puff <= PuffsAt(age); puff++)
                _Smoke.Emit(decoy.Position - decoy.Velocity * (age - Maths.Square(puff / PuffsInFirstSecond)), Color.White);
        }
    }

    static int PuffsAt(float age) => (int)(PuffsInFirstSecond * MathF.Sqrt(Maths.AtLeast(age, 0)));
}
