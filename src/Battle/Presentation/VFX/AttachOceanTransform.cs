using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Zeph.Presentation.VFX;

/// <summary>Ends the particles of a system where they meet the sea, if there is one.</summary>
public sealed class AttachOceanTransform : Component
{
    public required ParticleSystem _ParticleSystem;

    bool _Init;

    public void Init()
    {
        if (!_Init && Sea.Current is not null)
            _ParticleSystem.CollisionPlane = new Plane(Vectors.Up, 0);
        _Init = true;
    }
}
