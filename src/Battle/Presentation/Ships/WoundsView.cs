using Quill.Rendering.Effects;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Hits;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Projectiles;

namespace Zeph.Presentation.Ships;

/// <summary>
/// Shows how badly a ship is hurt, at the places where she was hit: burnt and torn plates, smoke, then fire, and a list that is only
/// visual: shots still meet the upright hull.
/// </summary>
public sealed class WoundsView : ViewPart
{
    /// <summary>Degrees of list and trim of a ship that has lost all her health on one side or at one end.</summary>
    const float MaxListDegrees = 6, MaxTrimDegrees = 1.2f;

    /// <summary>Metres by which a list may lower the edge of a wide deck.</summary>
    const float MaxLowering = 0.24f;

    const float DegreesPerSecond = 0.8f;

    /// <summary>Metres below the surface from which no place on deck smokes.</summary>
    const float Awash = 0.3f;

    static readonly Query _Hits = ReadyHits.All.And<HitDamageData>();

    /// <summary>
    /// The share of her health that she has lost when her worst wound begins to smoke and to burn, and when the next one does.
    /// </summary>
    static readonly (float Smokes, float Burns)[] _Hearths = [(0.4f, 0.55f), (0.6f, 0.75f)];

    public required ModelView Model;
    public required ShipLayout Layout;
    public required HarmCues Cues;
    public float _Scale = 1;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly Hearth[] _Burning = new Hearth[_Hearths.Length];
    HullWounds _Wounds = null!;
    Vector2 _Lean;

    /// <summary>The model's tilt against the hull that the battle simulates.</summary>
    Quaternion Tilt => Model.Transform.LocalRotation;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Wounds ??= new HullWounds(Layout);
        _Wounds.Clear();
        _Lean = Vector2.Zero;
        Show();
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (!world.TryGet(entity, out HealthData health) || health.MaxHealth <= 0)
            return;

        // From her death on, her wounds and her list stay as they are, while the wreck burns and sinks.
        bool isDead = world.Has<DeadTag>(entity);
        if (!isDead)
        {
            TakeHits(world, entity, health.MaxHealth);
            _Wounds.Follow(1 - Maths.Clamp01(health.RawHealth / health.MaxHealth), App.Clock.DeltaTime);
            UpdateLean();
            Show();
        }

        bool isSeen = !isDead && _VisionService.IsEntityVisible(entity);
        for (int rank = 0; rank < _Hearths.Length; rank++)
            UpdateSmoke(rank, isSeen);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        foreach (ref var hearth in _Burning.AsSpan())
            StopSmoke(ref hearth);
        base.CleanUpView(world, entity);
    }

    /// <summary>Changes whenever the soot may have changed.</summary>
    public int SootRevision => _Wounds.Revision;

    /// <summary>From 0 to 1: how much soot lies on anything at a place in the world.</summary>
    public float SootAt(Vector3 place) => _Wounds.SootAt(Transform.InverseTransformPoint(place));

    /// <summary>Where something that stands on the ship appears, now that she lists.</summary>
    public TransformViewData WithTilt(TransformViewData pose)
    {
        if (Tilt.IsIdentity || !World.TryGet(Owner, out TransformViewData ship))
            return pose;
        var turn = ship.Rotation * Tilt * Quaternion.Inverse(ship.Rotation);
        return new TransformViewData
        {
            Position = ship.Position + Vector3.Transform(pose.Position - ship.Position, turn),
            Rotation = turn * pose.Rotation,
        };
    }

    void TakeHits(World world, Entity entity, float maxHealth)
    {
        foreach (var hit in world.Each(_Hits))
        {
            foreach (var damage in world.Buffer<HitDamageData>(hit))
            {
                if (damage.Target == entity && damage is { isFriendDamage: false, DamageAmount: > 0 })
                    _Wounds.Add(Transform.InverseTransformPoint(world.Get<HitData>(hit).HitPosition), damage.DamageAmount / maxHealth);
            }
        }
    }

    void UpdateLean()
    {
        float most = MathF.Min(MaxListDegrees, MaxLowering / (Layout.Shape.Beam / 2) * Maths.ToDegrees);
        float step = DegreesPerSecond * App.Clock.DeltaTime;
        _Lean.X = Maths.MoveTowards(_Lean.X, most * _Wounds.Lost * _Wounds.Lean.X, step);
        _Lean.Y = Maths.MoveTowards(_Lean.Y, MaxTrimDegrees * _Wounds.Lost * _Wounds.Lean.Y, step);
    }

    void Show()
    {
        Model.ShowWounds(_Wounds.Burnt, _Wounds.Torn, embers: Maths.InverseLerp(_Hearths[0].Smokes, _Hearths[^1].Burns, _Wounds.Lost));
        Model.Transform.LocalRotation = _Lean == Vector2.Zero ? Quaternion.Identity : Rotations.Euler(_Lean.Y, 0, -_Lean.X);
    }

    void UpdateSmoke(int rank, bool isSeen)
    {
        ref var hearth = ref _Burning[rank];
        string? wanted = isSeen ? EffectFor(rank) : null;
        if (wanted is not null && hearth.Shown is null)
        {
            hearth.Place ??= Model.Object.AddPoint("Wound", default);
            hearth.Place.LocalPosition = _Wounds.HearthOf(rank);
        }

        if (wanted is not null && hearth.Place!.Position.Y < -Awash)
            wanted = null;
        if (wanted == hearth.Shown)
            return;

        StopSmoke(ref hearth);
        if (wanted is null)
            return;
        hearth.Shown = wanted;
        hearth.Effect = _VisualEffectService.GetEffect<AttachedParticleEffect>(wanted);
        hearth.Effect.Transform.LocalScale = new Vector3(_Scale);
        hearth.Effect.Controller.SetTarget(hearth.Place!, setParent: false, ignoreRotation: true);
        hearth.Effect.Play();
    }

    string? EffectFor(int rank)
    {
        var (smokes, burns) = _Hearths[rank];
        if (_Wounds.Lost < smokes)
            return null;
        return _Wounds.Lost < burns ? Cues.Smoulder : Cues.Blaze;
    }

    static void StopSmoke(ref Hearth hearth)
    {
        hearth.Effect?.Release();
        hearth.Effect = null;
        hearth.Shown = null;
    }

    struct Hearth
    {
        public Transform? Place;
        public AttachedParticleEffect? Effect;

        /// <summary>The name of the effect.</summary>
        public string? Shown;
    }
}
