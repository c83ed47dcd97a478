using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Zeph.Rendering.Effects;

/// <summary>Keeps the particles of a system on the sea, if there is one: what falls there bounces a little and floats.</summary>
public sealed class AttachOceanTransform : Component
{
    const float Bounce = 0.25f;

    /// <summary>Metres above still water, or the waves would hide most of it.</summary>
    const float Freeboard = 0.1f;

    public required ParticleSystem _ParticleSystem;

    bool _Init;

    public void Init()
    {
        if (!_Init && Sea.Current is not null)
        {
            _ParticleSystem.CollisionPlane = new Plane(Vectors.Up, -Freeboard);
            _ParticleSystem.Bounce = Bounce;
        }

        _Init = true;
    }
}
