/*
 * Ties the effect and sound of a fire or leak to a point on its ship's deck. InitializeView finds
 * the ship's view, makes the point in the right sector and asks the subclass, through CuesOf, for
 * the names and the scale. UpdateView then calls Show or Hide only when what should be seen
 * differs from _IsShown, and CleanUpView hides both and destroys the point.
 */
using Quill.EcsView;
using Quill.Rendering.Effects;
using Vantor.Sound;
using Zeph.Abilities;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;

namespace Zeph.Presentation.StatusEffects;

/// <summary>Shows a fire or a leak in its sector of a ship's deck, but never gives away a ship that the player does not see.</summary>
public abstract class StatusEffectView : ViewPart
{
    const float SoundFadeSeconds = 1;

    /// <summary>Metres. A deck that is deeper than a trough could take it belongs to a boat that has dived.</summary>
    const float AwashDepth = 0.6f;

    [Dependency] readonly ECSViewService _EcsViewService = null!;
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    Entity _Ship;
    /// <summary>
    /// Stays null when the ship has no view, or its view lacks the names or the deck; UpdateView
    /// then counts the status as unseen.
    /// </summary>
    Transform? _Place;
    /// <summary>
    /// Filled together with _Place. Until then its strings are null, so Show relies on _Place being
    /// set.
    /// </summary>
    Cues _Cues;
    bool _IsShown;
    AttachedParticleEffect? _VisualEffect;
    PlayingSound? _SoundEffect;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Ship = world.OwnerOf(entity);
        if (_EcsViewService.GetEntityView(_Ship) is not { } view || !view.TryGetEntityView(out ShipStatusEffectView? names)
            || !view.TryGetEntityView(out DeckSurfaceView? deck))
        {
            return;
        }

        // At least 1, since the deck divides by this count and Clamp throws if its upper bound is
        // below its lower.
        int sectors = Math.Max(world.Get<PawnSectorCountData>(_Ship).Count, 1);
        world.TryGet(entity, out StatusEffectSectorData sector);
        _Place = deck.Object.AddPoint(Object.Name, Vector3.Zero);
        // On a deck of 10 metres with 4 sectors, sector 1 lies 3.75 metres ahead of the centre and
        // sector 4 as far behind it. An index of 0 is taken as 1.
        _Place.Position = deck.GetEffectPosition(sectors, Math.Clamp(sector.SectorIndex, 1, sectors));
        _Cues = CuesOf(names, deck.GetEffectScale(sectors));
    }

    public override void UpdateView(World world, Entity entity)
    {
        // The point's height is read anew on each update, so a boat that dives loses its effects
        // and regains them on surfacing. Visibility is asked of the ship, not of the status
        // entity.
        bool isSeen = _Place.IsAlive() && _Place.Position.Y > -AwashDepth && _VisionService.IsEntityVisible(_Ship);
        if (isSeen && !_IsShown)
            Show(_Place!);
        else if (!isSeen && _IsShown)
            Hide();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        // Comes before the point is destroyed, because the effect and the sound were both started
        // on it.
        Hide();
        if (_Place.IsAlive())
            _Place.Object.Destroy();
        _Place = null;
        base.CleanUpView(world, entity);
    }

    /// <param name="sector">The sector's width, 1, and its length.</param>
    protected abstract Cues CuesOf(ShipStatusEffectView ship, Vector3 sector);

    void Show(Transform place)
    {
        _IsShown = true;
        if (_Cues.Effect.Length > 0)
        {
            _VisualEffect = _VisualEffectService.GetEffect<AttachedParticleEffect>(_Cues.Effect);
            _VisualEffect.Transform.LocalScale = _Cues.Scale;
            _VisualEffect.Controller.SetTarget(place, setParent: false, ignoreRotation: false);
            _VisualEffect.Play();
        }

        if (_Cues.Sound.Length > 0)
            _SoundEffect = _AudioService.PlaySound3D(_Cues.Sound, forceSingle: false, rise: true, place);
    }

    void Hide()
    {
        // Harmless when nothing is shown, as both fields are then null; CleanUpView depends on
        // that.
        _IsShown = false;
        _VisualEffect?.Release();
        _VisualEffect = null;
        _SoundEffect?.Stop(SoundFadeSeconds);
        _SoundEffect = null;
    }

    protected readonly record struct Cues(string Effect, Vector3 Scale, string Sound);
}

/// <summary>Flames that cover their sector.</summary>
public sealed class FireStatusEffectView : StatusEffectView
{
    /// <summary>Makes them show above turrets and deck houses.</summary>
    const float FlameHeight = 1.5f;

    /// <summary>
    /// A sector 2 wide and 2.5 long gives a scale of (2, 1.5, 2.5).
    /// </summary>
    protected override Cues CuesOf(ShipStatusEffectView ship, Vector3 sector) =>
        new(ship.FireVFXName, sector.WithY(FlameHeight), ship.FireSFXName);
}

/// <summary>The pumps throw water over both sides.</summary>
public sealed class SinkStatusEffectView : StatusEffectView
{
    /// <summary>
    /// Only the width is kept, so the jets are not stretched along a long sector.
    /// </summary>
    protected override Cues CuesOf(ShipStatusEffectView ship, Vector3 sector) => new(ship.SinkVFXName, sector.WithZ(1), ship.SinkSFXName);
}
