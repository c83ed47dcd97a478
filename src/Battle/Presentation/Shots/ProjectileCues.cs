namespace Zeph.Presentation.Shots;

/// <summary>How some families of projectiles look and sound in flight; cues without a name are not played.</summary>
public sealed record ProjectileCues
{
    public IReadOnlyList<string> Projectiles { get; init; } = [];

    /// <summary>Scales its model, its trails and its splashes.</summary>
    public float Scale { get; init; } = 1;

    public TracerLook? Tracer { get; init; }
    public IReadOnlyList<string> Trails { get; init; } = [];

    /// <summary>The trails of a rocket that starts from a dived submarine, until it is out of the water.</summary>
    public IReadOnlyList<string> UnderwaterTrails { get; init; } = [];

    /// <summary>The effects where a projectile passes through the surface and goes on.</summary>
    public IReadOnlyList<string> SurfaceVfx { get; init; } = [];

    /// <summary>The track on the water above a torpedo.</summary>
    public string? WakeVfx { get; init; }

    public string? ShotDownVfx { get; init; }
    public string? FlightSfx { get; init; }

    /// <summary>The sound of an enemy's shot that passes close to the camera.</summary>
    public string? PassSfx { get; init; }
}

/// <summary>The light that makes a projectile visible in flight. Sizes are metres, the colour is linear.</summary>
public sealed record TracerLook
{
    public required float Length { get; init; }
    public required float Width { get; init; }
    public required Vector3 Color { get; init; }
    public required float Power { get; init; }

    /// <summary>The least width, as a share of the picture's height, however far away it is.</summary>
    public required float LeastShare { get; init; }
}
