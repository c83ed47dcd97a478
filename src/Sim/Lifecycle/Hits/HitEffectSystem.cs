/*
 * Draws and sounds the projectile hits that are ready in this frame. The weapon's record is found
 * through the projectile's id; Show then places the visual that GetEffect picks, while FindSound
 * weighs the choice of GetSoundEffect against the distance to the camera. The two are independent,
 * so a hit with nothing to draw can still be heard. WeaponHitEffectInfoService remembers handled
 * projectiles, and further copies of those are skipped, sound included.
 */
using Quill.Protocol;
using Zeph.Audio;
using Zeph.Presentation;
using Zeph.Rendering.Effects;

namespace Zeph.Lifecycle.Hits;

/// <summary>Shows each hit and plays its sound, which depend on the weapon and on what was hit.</summary>
public sealed class HitEffectSystem : EntitySystem
{
    /// <summary>Metres below the surface from which a hit sounds as under water.</summary>
    const float DepthOfPlayingSound = 5;

    /// <summary>Farther away only explosions are heard.</summary>
    const float HearingDistance = 200;

    /// <summary>
    /// A gunner corrects by the fall of shot, so distant hits are drawn larger than life: by this factor from these metres on.
    /// </summary>
    const float TrueSizeWithin = 50, FarFrom = 300, FarScale = 2;

    [Dependency] readonly WeaponHitEffectInfoService _WeaponHitEffectInfoService = null!;
    [Dependency] readonly FilteredVisualEffectService _FilteredVisualEffectService = null!;
    [Dependency] readonly AudioService _AudioService = null!;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(ReadyHits.OfProjectiles))
        {
            uint projectileId = World.Get<HitGameIdsData>(entity).ProjectileId;
            if (_WeaponHitEffectInfoService.IsHandled(projectileId))
                continue;
            if (!_WeaponHitEffectInfoService.TryGetHitEffectData(projectileId.GetWeaponId(), out var weapon))
                continue;

            var hit = World.Get<HitData>(entity);
            bool detonation = World.Has<AmmoDetonationHitData>(entity);
            // Show has to stand first, because it also draws hits on water and ground. Those do
            // not mark the projectile as handled, so its later hit on a target is still shown.
            if (Show(entity, hit, weapon, detonation) && PhysicsCategoryConfig.IsHitableTarget(hit.HitPhysicsCategory))
                _WeaponHitEffectInfoService.SetHandled(projectileId);

            if (FindSound(entity, weapon, hit, detonation) is { EffectName.Length: > 0 } sound)
                _AudioService.PlaySound3D(GateOf(hit), sound.EffectName, forceSingle: false, rise: false, hit.HitPosition);
        }
    }

    /// <summary>
    /// The order of the cases matters: a glancing hit takes the ricochet effect even if it also
    /// detonates ammunition, and what is neither water, ground nor a target shows nothing.
    /// </summary>
    internal static WeaponHitEffectData? GetEffect(in WeaponHitEffectState weapon, uint category, bool ricochet, bool detonation) =>
        category switch
        {
            PhysicsCategoryConfig.Ocean => weapon.WaterHitEffect,
            PhysicsCategoryConfig.Ground => weapon.GroundHitEffect,
            _ when !PhysicsCategoryConfig.IsHitableTarget(category) => null,
            _ when ricochet => weapon.EnemyRicochetHitEffect,
            _ => detonation ? weapon.EnemyCritHitEffect : weapon.EnemyHitEffect,
        };

    internal static SoundHitEffectData? GetSoundEffect(in WeaponHitEffectState weapon, in HitData hit, bool detonation)
    {
        // Height is negative below the surface, so a hit at -6 is deep and one at -5 is not.
        bool deep = hit.HitPosition.Y < -DepthOfPlayingSound;
        return hit.HitPhysicsCategory switch
        {
            PhysicsCategoryConfig.Ocean => weapon.SoundWaterHitEffect,
            PhysicsCategoryConfig.Ground => Pick(weapon.SoundUnderwaterGroundHitEffect, weapon.SoundGroundHitEffect),
            var category when !PhysicsCategoryConfig.IsHitableTarget(category) => null,
            _ when detonation => Pick(weapon.SoundUnderwaterEnemyCritHitEffect, weapon.SoundEnemyCritHitEffect),
            _ => deep && HasName(weapon.SoundEnemyHitEffect) ? weapon.SoundUnderwaterEnemyHitEffect : weapon.SoundEnemyHitEffect,
        };

        // Falls back to the sound above water where the weapon names none for below.
        SoundHitEffectData? Pick(SoundHitEffectData? below, SoundHitEffectData? above) => deep && HasName(below) ? below : above;

        static bool HasName(SoundHitEffectData? sound) => !string.IsNullOrEmpty(sound?.EffectName);
    }

    /// <summary>
    /// Returns false if the weapon names no effect or the service supplies none, which leaves the
    /// projectile open for another copy to show.
    /// </summary>
    bool Show(Entity entity, in HitData hit, in WeaponHitEffectState weapon, bool detonation)
    {
        if (GetEffect(weapon, hit.HitPhysicsCategory, HasGlanced(entity), detonation) is not { EffectName.Length: > 0 } record
            || _FilteredVisualEffectService.GetEffect(record.EffectName, hit.HitPosition) is not { } effect)
            return false;

        // Zero stands for no direction and becomes the identity rotation below, as no rotation can
        // be derived from a vector without length.
        var up = record.IgnoreRotation ? Vector3.Zero : hit.HitNormal;

        // The effect of a ricochet follows the shell, but not another client's: nobody reports where that has flown on to.
        if (World.TryGet(entity, out RicochetData glance))
            up = glance.Velocity;

        effect.Transform.Position = hit.HitPosition;
        effect.Transform.Rotation = up == Vector3.Zero ? Quaternion.Identity : Rotations.FromTo(Vectors.Up, up);
        // The factor grows with distance: 175 metres is halfway between 50 and 300, which gives
        // 1.5.
        effect.Transform.LocalScale = new Vector3(record.Scale * Enlargement(hit.HitPosition));
        effect.Play();
        return true;
    }

    /// <summary>
    /// Either mark selects the ricochet effect, but only RicochetData has a velocity to turn it by.
    /// </summary>
    bool HasGlanced(Entity hit) => World.Has<RicochetData>(hit) || World.Has<RicochetTag>(hit);

    float Enlargement(Vector3 position) => World.TryGetSingleton(out CameraInfo camera)
        ? float.Lerp(1, FarScale, Maths.InverseLerp(TrueSizeWithin, FarFrom, Vector3.Distance(camera.Position, position)))
        : 1;

    /// <summary>
    /// Within earshot the chosen sound is played as it is. Beyond that it needs a track with an
    /// Afar part; failing this, a hit on a target that did not glance off may borrow the weapon's
    /// ground sound, if that one carries.
    /// </summary>
    SoundHitEffectData? FindSound(Entity entity, in WeaponHitEffectState weapon, in HitData hit, bool detonation)
    {
        var sound = GetSoundEffect(weapon, hit, detonation);
        if (IsInEarshot(hit.HitPosition) || IsHeardAfar(sound))
            return sound;

        // The ring of the steel does not get far, but the shell bursts as loudly as on land.
        var burst = PhysicsCategoryConfig.IsHitableTarget(hit.HitPhysicsCategory) && !HasGlanced(entity) ? weapon.SoundGroundHitEffect : null;
        return IsHeardAfar(burst) ? burst : null;
    }

    bool IsHeardAfar(SoundHitEffectData? sound) =>
        sound is { EffectName.Length: > 0 } && _AudioService.GetTrack(sound.EffectName)?.Afar is not null;

    /// <summary>
    /// Hits on the same target share one key, and a hit without a target goes by its source.
    /// </summary>
    static string GateOf(in HitData hit) => (hit.Target.IsNull ? hit.Source : hit.Target).ToString();

    /// <summary>
    /// Without a camera there is no distance to measure, so everything counts as near.
    /// </summary>
    bool IsInEarshot(Vector3 position) =>
        !World.TryGetSingleton(out CameraInfo camera) || Vector3.Distance(camera.Position, position) < HearingDistance;
}
