using Quill.Rendering.Effects;
using Vantor.Bodies;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>The crash of a hull that runs aground, into another or into ice, and the burst where they meet.</summary>
public sealed class ShipCollisionView : ViewPart
{
    /// <summary>Metres a second of closing speed for the smallest and the largest burst.</summary>
    const float Touch = 0.4f, Crash = 4;
    const float SecondsBetweenBursts = 1.2f;

    /// <summary>Seconds within which a grounding is announced; it may have stopped the ship by then.</summary>
    const float AnnouncedWithin = 0.3f;

    /// <summary>Tons from which a hull feels what it pushes aside: ice and rafts, but no buoys.</summary>
    const float MinFeltMass = 1;

    public string? _GroundCollisionSoundEffect, _ShipCollisionSoundEffect, _BurstVFXName;
    public float _SoundTimeout = 5;

    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    float _CurrentSoundTimeout, _BurstTimeout, _SinceUnderWay;

    /// <summary>Each runs only while she touches no hull, or nothing else afloat: what she pushes ahead is struck once.</summary>
    float _HullTimeout, _FloatTimeout;

    Vector3 _LastVelocity;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _CurrentSoundTimeout = _BurstTimeout = _HullTimeout = _FloatTimeout = _SinceUnderWay = 0;
        _LastVelocity = world.VelocityOf(entity);
        _SignalBus.Subscribe<CollisionShipRammingSignal>(OnShipRammed, this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        _CurrentSoundTimeout = Math.Max(_CurrentSoundTimeout - App.Clock.DeltaTime, 0);
        _BurstTimeout = Math.Max(_BurstTimeout - App.Clock.DeltaTime, 0);
        _HullTimeout = Math.Max(_HullTimeout - App.Clock.DeltaTime, 0);
        _FloatTimeout = Math.Max(_FloatTimeout - App.Clock.DeltaTime, 0);
        bool touchesHull = false, touchesFloat = false;
        foreach (ref readonly var contact in world.Bodies.Contacts)
        {
            touchesHull |= contact.IsBetween(entity, PhysicsCategoryConfig.Ship);
            touchesFloat |= contact.IsBetween(entity, PhysicsCategoryConfig.Floating);
            if (_BurstTimeout <= 0 && (contact.A == entity || contact.B == entity) && _VisionService.IsEntityVisible(entity))
                PlayCrash(contact);
        }

        if (touchesHull)
            _HullTimeout = SecondsBetweenBursts;
        if (touchesFloat)
            _FloatTimeout = SecondsBetweenBursts;
        _LastVelocity = world.VelocityOf(entity);
        _SinceUnderWay = _LastVelocity.XZ().Length() < Touch ? _SinceUnderWay + App.Clock.DeltaTime : 0;
    }

    void OnShipRammed(CollisionShipRammingSignal signal)
    {
        // A ship that lies aground goes on touching land.
        bool liesStill = _SinceUnderWay > AnnouncedWithin;
        if (signal.Entity != Owner || liesStill || _CurrentSoundTimeout > 0 || string.IsNullOrEmpty(_GroundCollisionSoundEffect))
            return;
        _AudioService.PlaySound3D(_GroundCollisionSoundEffect, forceSingle: false, rise: false, Transform.Position);
        _CurrentSoundTimeout = _SoundTimeout;
    }

    /// <summary>
    /// Each hull's burst depends on its own speed before the contact: the step that made the contact has already taken most of it.
    /// </summary>
    void PlayCrash(in Contact contact)
    {
        float closing = MathF.Abs(Vector2.Dot(_LastVelocity.XZ(), contact.Normal.XZ()));
        var (met, category) = contact.A == Owner ? (contact.B, contact.CategoryB) : (contact.A, contact.CategoryA);
        if (closing < Touch || _BurstVFXName is null || !IsFelt(met, category))
            return;

        _BurstTimeout = SecondsBetweenBursts;
        var place = contact.Point.WithY(Math.Min(Transform.Position.Y, 0));
        _VisualEffectService.PlayAt(_BurstVFXName, place, scale: Maths.Lerp(0.6f, 1.4f, Maths.InverseLerp(Touch, Crash, closing)));

        // Both hulls report the contact, and one crash is enough. That of a grounding is played when it is announced.
        if (category != PhysicsCategoryConfig.Ground && _ShipCollisionSoundEffect is not null)
            _AudioService.PlaySound3D($"{contact.A} {contact.B}", _ShipCollisionSoundEffect, forceSingle: false, rise: false, place);
    }

    bool IsFelt(Entity met, uint category) => category switch
    {
        PhysicsCategoryConfig.Ground => true,
        PhysicsCategoryConfig.Ship => _HullTimeout <= 0,
        PhysicsCategoryConfig.Floating => _FloatTimeout <= 0 && World.TryGet(met, out BodyData body) && body.Mass >= MinFeltMass,
        _ => false,
    };
}
