using Quill.Rendering.Effects;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>Burning decoys, each of which draws its own line of smoke.</summary>
public sealed class FlareEffect : AttachedParticleEffect
{
    /// <summary>Metres between two puffs of a line.</summary>
    const float PuffSpacing = 0.45f;

    public required ParticleSystem _Decoys, _Smoke;

    SeededRandom _Dice = new(1);

    // A chance for each frame's way needs no memory of where a decoy last smoked.
    protected override void OnFrame()
    {
        foreach (var decoy in _Decoys.Particles)
        {
            var way = decoy.Velocity * App.Clock.DeltaTime;
            for (float due = way.Length() / PuffSpacing + _Dice.Range(0f, 1f); due >= 1; due--)
                _Smoke.Emit(decoy.Position - way * _Dice.Range(0f, 1f), Color.White);
        }
    }
}
