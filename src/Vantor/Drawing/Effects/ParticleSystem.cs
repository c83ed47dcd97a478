using System.Runtime.InteropServices;

namespace Vantor.Drawing.Effects;

/// <summary>Emits particles and steps them in game time. Switching it off clears it, so it can rest in a pool.</summary>
[ExecutionOrder(EffectOrder.AfterEverythingMoved)]
public sealed class ParticleSystem : BillboardRenderer
{
    readonly List<Particle> _Particles = [];
    Vector3 _LastPosition;
    float _Time, _Owed;

    /// <summary>Seconds of one round of emitting.</summary>
    public float Duration { get; set; } = 1;
    public bool Loop { get; set; } = true;
    public bool PlaysWhenEnabled { get; set; } = true;
    public float StartDelay { get; set; }
    public int MaxCount { get; set; } = 1000;

    /// <summary>Off, rounds go on but nothing is emitted.</summary>
    public bool EmissionEnabled { get; set; } = true;

    /// <summary>Particles a second, and for each metre that the object moves.</summary>
    public float Rate { get; set; }
    public float RatePerMetre { get; set; }
    public Burst[] Bursts { get; set; } = [];
    public ParticleShape Shape { get; set; } = new ConeShape();

    public FloatRange Lifetime { get; set; } = 1;
    public FloatRange StartSpeed { get; set; } = 1;

    /// <summary>Metres from edge to edge.</summary>
    public FloatRange StartSize { get; set; } = 1;

    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>Each particle picks its colour (linear) at random from this.</summary>
    public Gradient StartColor { get; set; } = new();

    /// <summary>A factor on the colour of particles emitted from now on.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Metres a second squared: gravity, lift, wind.</summary>
    public Vector3 Acceleration { get; set; }

    /// <summary>The rate, per second, at which particles lose their speed.</summary>
    public float Drag { get; set; }

    /// <summary>Particles end where they cross this plane (in world space), as spray does at the sea.</summary>
    public Plane? CollisionPlane { get; set; }

    /// <summary>Above 0, particles in the world bounce off that plane instead, and keep this share of their speed.</summary>
    public float Bounce { get; set; }

    /// <summary>Whether particles live in the object's space and follow it.</summary>
    public bool MovesWithObject { get; init; }

    public ParticleLook Look { get; set; }
    public Curve SizeOverLife { get; set; } = Curve.Constant(1);
    public Gradient ColorOverLife { get; set; } = new();

    /// <summary>The brightness of a glow, or of the fire in a puff, over life; the heat gives that fire its colour.</summary>
    public Curve GlowOverLife { get; set; } = new();
    public Curve HeatOverLife { get; set; } = Curve.Linear(0, 1.2f, 1, 0.3f);

    /// <summary>Stretches particles along their path, by the distance they fly in this many seconds.</summary>
    public float Stretch { get; set; }

    /// <summary>Whether a round is running.</summary>
    public bool IsEmitting { get; private set; }
    public int Count => _Particles.Count;

    /// <summary>The living particles, to read and to change.</summary>
    public Span<Particle> Particles => CollectionsMarshal.AsSpan(_Particles);

    /// <summary>Whether the system still emits or any particle lives.</summary>
    public bool HasLife => IsEmitting || Count > 0;

    /// <summary>Starts emitting, unless it already does.</summary>
    public void Play()
    {
        _LastPosition = Transform.Position;
        if (IsEmitting)
            return;
        IsEmitting = true;
        _Time = -StartDelay;
        _Owed = 0;
    }

    /// <summary>Stops emitting; the particles live on unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear)
            _Particles.Clear();
    }

    /// <summary>Emits this many now, whether or not the system plays.</summary>
    public void Emit(int count)
    {
        for (int i = 0; i < count; i++)
            Spawn(Vector3.Zero, 0);
    }

    /// <summary>Emits one at a position in the particles' space.</summary>
    public void Emit(Vector3 position, Color color)
    {
        if (Spawn(Vector3.Zero, 0))
            Particles[^1] = Particles[^1] with { Position = position, StartColor = color };
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysWhenEnabled)
            Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Stop(clear: true);
    }

    protected override void OnLateFrame()
    {
        float seconds = App.Clock.DeltaTime;
        Move(seconds);
        if (IsEmitting && seconds > 0)
            RunRound(seconds);
    }

    protected override void Emit(BillboardBatch batch)
    {
        if (Count == 0)
            return;
        var toWorld = MovesWithObject ? Transform.Matrix : Matrix4x4.Identity;
        foreach (ref readonly var particle in Particles)
        {
            if (particle.RemainingLifetime <= 0)
                continue;
            float life = 1 - particle.RemainingLifetime / particle.Lifetime;
            float size = particle.StartSize * SizeOverLife.Evaluate(life) / 2;
            var position = MovesWithObject ? Vector3.Transform(particle.Position, toWorld) : particle.Position;
            var way = Stretch > 0 ? Vector3.TransformNormal(particle.Velocity, toWorld) * Stretch / 2 : Vector3.Zero;
            float length = Stretch > 0 ? size + way.Length() : size;
            if (!batch.Shows(position, length))
                continue;

            float turn = particle.Rotation * Maths.ToRadians;
            float glow = GlowOverLife.Evaluate(life);
            var color = particle.StartColor * ColorOverLife.Evaluate(life);
            if (Look == ParticleLook.Glow && Stretch > 0)
                batch.Streak(position, way, length, size, color.Rgb, glow * color.A);
            else if (Look == ParticleLook.Glow)
                batch.Glow(position, size, color.Rgb, glow * color.A);
            else if (Look == ParticleLook.Spray)
                batch.Spray(position, way, Stretch > 0 ? length : 0, size, color.Rgb, color.A, particle.Picture);
            else if (Look == ParticleLook.Shard)
                batch.Shard(position, size, color.Rgb, color.A, turn, particle.Picture);
            else if (Stretch > 0)
                batch.Plume(position, way, length, size, color.Rgb, color.A, particle.Picture);
            else
                batch.Puff(position, size, color.Rgb, color.A, turn, particle.Picture, glow, glow > 0 ? HeatOverLife.Evaluate(life) : 0);
        }
    }

    void Move(float seconds)
    {
        if (Count == 0)
            return;
        var particles = Particles;
        var toWorld = MovesWithObject ? Transform.Matrix : Matrix4x4.Identity;
        float keptSpeed = MathF.Exp(-Drag * seconds);
        var push = Acceleration * seconds;
        int kept = 0;
        for (int i = 0; i < particles.Length; i++)
        {
            ref var particle = ref particles[i];
            particle.RemainingLifetime -= seconds;
            particle.Velocity = (particle.Velocity + push) * keptSpeed;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
            var position = MovesWithObject ? Vector3.Transform(particle.Position, toWorld) : particle.Position;
            float height = CollisionPlane is { } plane ? Plane.DotCoordinate(plane, position) : 0;
            bool bounces = height < 0 && Bounce > 0 && !MovesWithObject;
            if (bounces)
                Rebound(ref particle, CollisionPlane!.Value.Normal, height);
            if (particle.RemainingLifetime > 0 && (height >= 0 || bounces))
                particles[kept++] = particle;
        }

        CollectionsMarshal.SetCount(_Particles, kept);
    }

    void Rebound(ref Particle particle, Vector3 normal, float height)
    {
        particle.Position -= normal * height;
        particle.Spin *= Bounce;
        if (Vector3.Dot(particle.Velocity, normal) < 0)
            particle.Velocity = Vector3.Reflect(particle.Velocity, normal) * Bounce;
    }

    void RunRound(float seconds)
    {
        float before = _Time;
        float duration = Math.Max(Duration, 0.001f);
        float density = EmissionEnabled ? App.Graphics.Quality.EffectDensity : 0;
        var moved = Transform.Position - _LastPosition;
        _Time += seconds;
        _LastPosition = Transform.Position;
        if (_Time <= 0)
            return;

        float emittingSeconds = (Loop ? _Time : Math.Min(_Time, duration)) - Math.Max(before, 0);
        float due = (Rate * emittingSeconds + RatePerMetre * moved.Length()) * density;
        int count = Math.Min((int)(_Owed + due), MaxCount);
        _Owed = (_Owed + due) % 1;

        // Each particle starts where and when it fell due: spread evenly over each frame, a fast emitter's trail would have knots.
        for (int i = 0; i < count; i++)
        {
            float back = (_Owed + i) / due;
            Spawn(-moved * back, seconds * back);
        }

        foreach (var burst in Bursts)
        {
            bool isDue = before <= burst.Time && burst.Time < _Time || Loop && burst.Time < _Time - duration;
            if (isDue)
                Emit(Maths.CeilToInt(burst.Count * density));
        }

        if (_Time >= duration)
        {
            _Time %= duration;
            IsEmitting = Loop;
        }
    }

    bool Spawn(Vector3 offset, float age)
    {
        if (Count >= MaxCount)
            return false;
        ref var random = ref SeededRandom.Looks;
        var (position, direction) = Shape.Pick(ref random);
        if (!MovesWithObject)
        {
            position = Vector3.Transform(position, Transform.Matrix) + offset;
            direction = Transform.Rotation.Rotate(direction);
        }

        float lifetime = Lifetime.Pick(ref random);
        var velocity = direction * StartSpeed.Pick(ref random);
        _Particles.Add(new Particle
        {
            Position = position + velocity * age,
            Velocity = velocity,
            Rotation = random.Range(0f, 360f),
            Spin = Spin.Pick(ref random),
            StartColor = StartColor.Evaluate(random.NextFloat()) * Tint,
            StartSize = StartSize.Pick(ref random),
            Lifetime = lifetime,
            RemainingLifetime = lifetime - age,
            Picture = random.Range(0, 4),
        });
        return true;
    }
}
