using Quill.Rendering.Effects;
using Vantor.Drawing.Outdoors;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>
/// A killed ship burns from where it was hit outwards. Each fire goes out in steam as it reaches the water and bubbles until the air is
/// out, and the sea foams where the hull goes through it.
/// </summary>
public sealed class WreckView : ViewPart
{
    /// <summary>Metres above the water over which a fire dies down, and below it down to which the sea still boils.</summary>
    const float DampedWithin = 0.5f, BoilsDownTo = 7;
    const float SecondsBetweenFoam = 0.2f;

    /// <summary>How long a place under water bubbles. The wreck stays there for the rest of the match.</summary>
    const float SecondsOfAir = 45;

    /// <summary>From the hit outwards: seconds after the death, and sizes different enough not to look like a row of chimneys.</summary>
    static readonly (float LightsAt, float Size)[] _Fires = [(0.3f, 1.9f), (1.9f, 1.25f), (4.6f, 0.6f), (7.4f, 0.9f)];

    /// <summary>The places on deck that can burn, from bow to stern.</summary>
    public required IReadOnlyList<Transform> _Hearths;
    public required WreckCues Cues;
    public float _Scale = 1;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    Hearth[] _Burning = [];
    PlayingSound? _FireSound;
    float _Seconds, _NextFoam;

    enum Stage { Waiting, Burning, Drowned, Silent }

    public override void UpdateView(World world, Entity entity)
    {
        if (_Burning.Length == 0)
        {
            if (!world.Has<DeadTag>(entity) || !VfxDeathView.WasKilled(world, entity) || !_VisionService.IsEntityVisible(entity))
                return;
            Begin(world.TryGet(entity, out FatalDamageData fatal) ? fatal.HitPosition : Transform.Position);
        }

        _Seconds += App.Clock.DeltaTime;
        float blaze = 0;
        foreach (var hearth in _Burning)
        {
            UpdateFire(hearth);
            blaze += hearth.Strength;
        }

        _FireSound?.Volume = _FireSound.Info.Volume * MathF.Sqrt(blaze / _Burning.Length);
        if (blaze == 0)
            StopSound();
        if (_Seconds >= _NextFoam)
            Foam();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        foreach (var hearth in _Burning)
            hearth.Effect?.Release();
        _Burning = [];
        StopSound();
        base.CleanUpView(world, entity);
    }

    static float HeightAboveSea(Vector3 place) => place.Y - OceanSampling.GetOceanSample(place).Position.Y;

    void Begin(Vector3 hit)
    {
        _Seconds = 0;
        _NextFoam = 0;
        _Burning = [.. _Hearths.OrderBy(place => Vector3.Distance(place.Position, hit))
            .Zip(_Fires, (place, fire) => new Hearth(place, fire.LightsAt, _Scale * fire.Size))];
    }

    void UpdateFire(Hearth hearth)
    {
        if (hearth.Stage == Stage.Drowned && _Seconds >= hearth.AirlessAt)
            StopBubbles(hearth);
        if (hearth.Stage >= Stage.Drowned)
            return;

        float height = HeightAboveSea(hearth.Place.Position);
        if (height < 0)
            Drown(hearth);
        else if (hearth.Stage == Stage.Waiting && _Seconds >= hearth.LightsAt)
            StartFire(hearth);
        if (hearth.Stage != Stage.Burning)
            return;

        hearth.Strength = Maths.Lerp(0.35f, 1, height / DampedWithin);
        hearth.Effect!.SetStrength(hearth.Strength);
    }

    void StartFire(Hearth hearth)
    {
        hearth.Effect = PlayUpright(Cues.Fire, hearth);
        hearth.Stage = Stage.Burning;
        if (hearth != _Burning[0])
        {
            _VisualEffectService.PlayAt(Cues.Blast, hearth.Place.Position, scale: 0.7f * hearth.Size);
            _AudioService.PlaySound3D(Cues.BlastSfx, forceSingle: false, rise: false, hearth.Place.Position);
        }

        _FireSound ??= _AudioService.PlaySound3D(Cues.FireSfx, forceSingle: false, rise: false, Transform)?.FadeIn(1);
    }

    void Drown(Hearth hearth)
    {
        if (hearth.Stage == Stage.Burning)
        {
            hearth.Effect!.Release();
            _VisualEffectService.PlayAt(Cues.Steam, hearth.Place.Position, scale: hearth.Size);
            _AudioService.PlaySound3D(Cues.SteamSfx, forceSingle: false, rise: false, hearth.Place.Position);
        }

        hearth.Stage = Stage.Drowned;
        hearth.Strength = 0;
        hearth.Effect = PlayUpright(Cues.Bubbles, hearth);
        hearth.AirlessAt = _Seconds + SecondsOfAir;
    }

    static void StopBubbles(Hearth hearth)
    {
        hearth.Effect!.Release();
        hearth.Stage = Stage.Silent;
        hearth.Effect = null;
    }

    /// <summary>Flames and bubbles rise straight, however the deck lists.</summary>
    AttachedParticleEffect PlayUpright(string name, Hearth hearth)
    {
        var effect = _VisualEffectService.GetEffect<AttachedParticleEffect>(name);
        effect.Transform.LocalScale = new Vector3(hearth.Size);
        effect.Controller.SetTarget(hearth.Place, setParent: false, ignoreRotation: true);
        effect.Play();
        return effect;
    }

    void Foam()
    {
        _NextFoam = _Seconds + SecondsBetweenFoam;
        var place = Vector3.Lerp(_Hearths[0].Position, _Hearths[^1].Position, SeededRandom.Looks.Range(-0.3f, 1.2f))
            + SeededRandom.Looks.OnUnitCircle().AtHeight(0) * _Scale;
        float height = HeightAboveSea(place);
        if (height is < DampedWithin and > -BoilsDownTo)
            Sea.Current?.Splash(place, _Scale * Maths.Lerp(4, 1.4f, -height / BoilsDownTo));
    }

    void StopSound()
    {
        _FireSound?.Stop(fadeSeconds: 1);
        _FireSound = null;
    }

    sealed class Hearth(Transform place, float lightsAt, float size)
    {
        public Transform Place => place;
        public float LightsAt => lightsAt;
        public float Size => size;
        public float AirlessAt { get; set; }

        /// <summary>How strongly the place burns, from 0 to 1.</summary>
        public float Strength { get; set; }
        public Stage Stage { get; set; }
        public AttachedParticleEffect? Effect { get; set; }
    }
}
