using Quill.Rendering.Weather;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Zeph.Rendering.Effects;

/// <summary>Fits the particle systems of a recipe to each play: to the wind, to the effect's scale upwards, and to its strength.</summary>
[ExecutionOrder(-1)]
public sealed class EffectLayers(EffectRecipe recipe) : Component
{
    /// <summary>A particle needs some speed to have a direction in which it is stretched.</summary>
    const float Creeping = 0.01f;

    /// <summary>Metres below the calm sea. In a storm's deepest trough there is still air above this.</summary>
    const float DeepestTrough = 0.9f;

    const float MaxSpin = 14, MaxTumble = 500;
    const int MaxParticles = 700;

    readonly List<(EffectLayer Layer, ParticleSystem System)> _Layers = [];

    /// <summary>From 0 to 1: how much it emits and how hard it throws. Each play begins at 1.</summary>
    public float Strength
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            ApplyScale();
        }
    } = 1;

    /// <summary>The particle system of the layer with this name.</summary>
    public ParticleSystem this[string name] => _Layers.Find(entry => entry.Layer.Name == name).System
        ?? throw new PlainException($"The effect '{recipe.AssetName}' has no layer '{name}'.");

    /// <summary>Puts a particle system for each layer below its object.</summary>
    public EffectLayers Build()
    {
        foreach (var layer in recipe.Layers)
        {
            var host = new SceneObject(layer.Name, Object);
            host.Transform.LocalPosition = layer.Offset;
            host.Transform.LocalEuler = layer.Aim;
            _Layers.Add((layer, host.Add(SystemOf(layer))));
        }

        return this;
    }

    protected override void OnEnabled()
    {
        ApplyScale();
        if (recipe.Foam > 0)
            Sea.Current?.Splash(Transform.Position, recipe.Foam * Transform.LossyScale.Y);
    }

    protected override void OnDisabled() => Strength = 1;

    ParticleSystem SystemOf(EffectLayer layer) => new()
    {
        PlaysWhenEnabled = false,
        Loop = recipe.Run != EffectRun.Once && layer.Rate + layer.PerMetre > 0,
        Duration = layer.Duration,
        StartDelay = layer.Delay,
        MaxCount = App.HasScenery ? MaxParticles : 0,
        Bursts = layer.Burst > 0 ? [new Burst(0, layer.Burst)] : [],
        Shape = ShapeOf(layer),
        Spin = layer.Look == ParticleLook.Shard ? new FloatRange(-MaxTumble, MaxTumble) : new FloatRange(-MaxSpin, MaxSpin),
        Drag = layer.Drag,
        MovesWithObject = layer.Follows,
        CollisionPlane = layer.Medium switch
        {
            Medium.Air => new Plane(Vector3.UnitY, DeepestTrough),
            Medium.Water => new Plane(-Vector3.UnitY, 0),
            _ => null,
        },
        Look = layer.Look,
        SizeOverLife = layer.Growth,
        ColorOverLife = layer.Color,
        GlowOverLife = layer.Glow,
        HeatOverLife = layer.Heat,
        Stretch = layer.Speed == Vector2.Zero ? layer.Stretch / Creeping : layer.Stretch,
    };

    static ParticleShape ShapeOf(EffectLayer layer)
    {
        ParticleShape shape = layer.Spread >= 180
            ? new SphereShape { Radius = layer.Radius }
            : new ConeShape { Angle = layer.Spread, Radius = layer.Radius, PerJet = layer.PerJet };
        shape.Line = Quaternion.Inverse(Rotations.Euler(layer.Aim)).Rotate(Vector3.UnitZ * layer.Length);
        return shape;
    }

    /// <summary>Follows the wind, so that smoke leans further in every gust.</summary>
    protected override void OnFrame()
    {
        if (App.HasScenery)
            ApplyWind();
    }

    void ApplyScale()
    {
        float scale = Transform.LossyScale.Y, force = 0.4f + 0.6f * Strength;
        foreach (var (layer, system) in _Layers)
        {
            // For particles that follow the object, its own matrix already scales their motion.
            float way = layer.Follows ? 1 : scale;
            system.Rate = layer.Rate * Strength;
            system.RatePerMetre = layer.PerMetre * Strength / scale;
            system.Lifetime = new FloatRange(layer.Life.X, layer.Life.Y);
            system.StartSize = new FloatRange(layer.Size.X, layer.Size.Y) * scale;
            system.StartSpeed = (layer.Speed == Vector2.Zero ? Creeping : new FloatRange(layer.Speed.X, layer.Speed.Y) * force) * way;
        }

        ApplyWind();
    }

    void ApplyWind()
    {
        float scale = Transform.LossyScale.Y;
        var wind = (Seascape.Current?.Wind ?? Vector3.Zero) * WindSettings.GustAt(Transform.Position);
        foreach (var (layer, system) in _Layers)
        {
            var drift = layer.Medium == Medium.Water ? Vector3.Zero : wind * layer.Wind * layer.Drag;
            system.Acceleration = layer.Follows ? Vector3.Zero : drift + Vector3.UnitY * layer.Lift * scale;
        }
    }
}
