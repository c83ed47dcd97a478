using Quill.Rendering.Effects;
using Vantor.Drawing.Effects;
using Zeph.Physics;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>Follows a hull's place and heading, but lies flat on the sea.</summary>
public sealed class ShipTrailAttachmentController : AttachmentController
{
    public Vector3 PositionAxes = new(1, 0, 1);

    protected override void Follow(Transform target) =>
        Transform.SetPose(target.Position * PositionAxes, Rotations.Euler(0, target.Forward.Heading(), 0));
}

/// <summary>The water that a hull throws up at its bow and its screws.</summary>
public sealed class ShipTrailEffect : AttachedParticleEffect
{
    const float ScrewsFrom = 0.1f, SplashFrom = 0.2f;

    /// <summary>Metres a second at which the bow must plunge to throw a sheet of spray, and its drops for each metre beyond.</summary>
    const float PlungeFrom = 0.22f, DropsAMetre = 420;

    public required EffectLayers _Layers;
    public required Transform _ShipTrailNose, _ShipTrailStem, _ShipWave;
    public Transform? _AttachedToOceanObjects;
    public required ParticleSystem _ShipTrailNoseSplashR, _ShipTrailNoseSplashl, _ShipPropellersParticle;
    public required ParticleSystem[] _NotFlyShipTrailParticle, _FlyShipTrailParticle, _PlungeParticle;

    float _BowHeight;
    float? _LastImmersion;

    /// <summary>Bow and stern in metres from the hull's origin.</summary>
    public void SetShipTrailPositions(Vector3 nosePosition, Vector3 stemPosition, float bowHeight)
    {
        _ShipTrailNose.LocalPosition = nosePosition / Transform.LocalScale;
        _ShipTrailStem.LocalPosition = stemPosition / Transform.LocalScale;
        _BowHeight = bowHeight;
    }

    public void SetThrottle(float throttleValue)
    {
        if (throttleValue >= ScrewsFrom && !_ShipPropellersParticle.IsEmitting)
            _ShipPropellersParticle.Play();
        else if (throttleValue < ScrewsFrom && _ShipPropellersParticle.IsEmitting)
            _ShipPropellersParticle.Stop();
        EnableShipTrailNoseSplash(throttleValue >= SplashFrom);
    }

    public void EnableShipTrailNoseSplash(bool enable)
    {
        _ShipTrailNoseSplashR.EmissionEnabled = enable;
        _ShipTrailNoseSplashl.EmissionEnabled = enable;
    }

    public void SetSpeed(float speed, float max)
    {
        _Layers.Strength = speed / max;
        _ShipWave.LocalScale = new Vector3(_Layers.Strength);
    }

    public void SetFlyStatus(bool fly)
    {
        foreach (var system in _NotFlyShipTrailParticle)
            system.EmissionEnabled = !fly;
        foreach (var system in _FlyShipTrailParticle)
            system.EmissionEnabled = fly;
    }

    /// <summary>Keeps the foam at bow and screws on the water, and throws spray while the bow plunges into a wave.</summary>
    public void UpdateAttachedOceanPosition(in ShipTrailViewData viewData)
    {
        var stern = _ShipTrailStem.Position;
        _ShipTrailStem.Position = stern.WithY(OceanSampling.GetOceanSample(stern).Position.Y);

        float bow = viewData.FrontSensorPosition.Y, water = viewData.FrontSensorSampleY;
        _AttachedToOceanObjects?.Position = _ShipTrailNose.Position.WithY(Math.Min(bow + _BowHeight, water));

        // The height of the water at the bow only changes with each fixed step, so its rise is measured against a trailing value.
        const float Trailing = 6;
        float immersion = water - bow, behind = _LastImmersion ?? immersion;
        _LastImmersion = float.Lerp(behind, immersion, Maths.ApproachShare(Trailing, App.Clock.DeltaTime));
        float plunge = _ShipTrailNoseSplashR.EmissionEnabled ? Maths.Clamp01((immersion - behind) * Trailing - PlungeFrom) : 0;
        foreach (var system in _PlungeParticle)
            system.Rate = plunge * DropsAMetre * _Layers.Strength;
    }

    protected override void BeforePlay()
    {
        _LastImmersion = null;
        SetFlyStatus(false);
    }
}
