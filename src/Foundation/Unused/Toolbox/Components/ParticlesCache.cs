using Vantor.Drawing.Effects;

namespace TamberLib.Toolbox.Components;

/// <summary>The look of one marker's particle. Its owner can change it at any time, and sets <see cref="Killed"/> at the end.</summary>
[UnusedByGame]
public sealed class ParticlesCacheReference
{
    public Vector3 Position;

    /// <summary>In degrees. Particles face the camera, so only the rotation about z is visible.</summary>
    public Vector3 Rotation;
    public Color StartColor;
    public float StartSize;
    public bool ApplyRotation;
    public bool ApplyStartSize;
    public bool AutoRespawn;
    public bool Killed;
}

/// <summary>One kind of marker: the system that draws it, and all markers of the kind.</summary>
[UnusedByGame]
public sealed class PartcilesCacheMapEntry(ParticleSystem system)
{
    public ParticleSystem System => system;
    public List<ParticlesCacheReference> References { get; } = [];

    internal void Update()
    {
        for (var i = References.Count - 1; i >= 0; i--)
        {
            if (References[i].Killed)
                ParticlesCache.FastRemove(References, i);
        }

        system.Emit(Math.Min(References.Count, system.MaxCount) - system.Count);
        var particles = system.Particles;
        for (var i = 0; i < particles.Length; i++)
        {
            if (i < References.Count)
                Apply(References[i], ref particles[i]);
            else
                particles[i].RemainingLifetime = -1;
        }
    }

    static void Apply(ParticlesCacheReference reference, ref Particle particle)
    {
        particle.Position = reference.Position;
        particle.StartColor = reference.StartColor;
        if (reference.ApplyStartSize)
            particle.StartSize = reference.StartSize;
        if (reference.ApplyRotation)
            particle.Rotation = reference.Rotation.Z;
    }
}

/// <summary>Draws many long-lived markers, such as lamps and glints, as single particles of the systems on its children.</summary>
/// <remarks>It is a scene setting, so proxies without a cache use the one of their scene.</remarks>
[UnusedByGame]
public sealed class ParticlesCache : Component, ISceneSetting
{
    readonly Dictionary<string, PartcilesCacheMapEntry> _Cache = [];

    /// <summary>Removes an element in constant time by moving the last one into its place.</summary>
    public static void FastRemove<T>(List<T> list, int index)
    {
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
    }

    /// <summary>Logs an error and returns null for an unknown name.</summary>
    public ParticlesCacheReference? AddParticle(
        string particleSystemName, Vector3 position, Vector3 rotation, bool applyRotation, Color color)
    {
        if (!_Cache.TryGetValue(particleSystemName, out var entry))
        {
            Log.Error("Cache doesn't contain " + particleSystemName);
            return null;
        }

        var reference = new ParticlesCacheReference
        {
            Position = position, Rotation = rotation, ApplyRotation = applyRotation, StartColor = color,
        };
        entry.System.Emit(position, color);
        entry.References.Add(reference);
        return reference;
    }

    protected override void OnCreated()
    {
        foreach (var child in Object.Children)
        {
            child.Transform.LocalPosition = Vector3.Zero;
            child.Transform.LocalRotation = Quaternion.Identity;
            _Cache[child.Name] = new PartcilesCacheMapEntry(child.Require<ParticleSystem>());
        }
    }

    protected override void OnLateFrame()
    {
        foreach (var entry in _Cache.Values)
            entry.Update();
    }
}
