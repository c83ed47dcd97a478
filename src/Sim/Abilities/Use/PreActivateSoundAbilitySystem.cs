/*
 * Plays a voice line and a 3D sound for each ability that carries PreparationAbility and belongs
 * to the locally controlled pawn. FinishPreActivateAbilitySystem removes that component, so this
 * has to run before it, and a use is then heard only once.
 */
using Quill.EcsView;
using Zeph.Audio;

namespace Zeph.Abilities.Use;

/// <summary>Lets the player hear the abilities of the pawn that they control.</summary>
public sealed class PreActivateSoundAbilitySystem : EntitySystem
{
    static readonly Query _Used = Query.All<PreparationAbility, AbilityTag, SFXAbilityData, WorldMatrix, OwnerData>();

    [Dependency] readonly AudioService _AudioService = null!;
    /// <summary>
    /// Voice and view services may be absent: then no voice line is queued, or the sound follows
    /// nothing.
    /// </summary>
    [Dependency] readonly VoiceSoundService? _VoiceSoundService;
    [Dependency] readonly ECSViewService? _ECSViewService;

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Used))
        {
            var owner = World.OwnerOf(ability);
            if (!World.Has<LocalPlayerControlTag>(owner))
                continue;

            var cues = World.Get<SFXAbilityData>(ability);
            if (cues.UseVoiceName.Length > 0)
                _VoiceSoundService?.AddVoiceToQueue(cues.UseVoiceName);
            // Checked after the voice line, so an ability with a voice but no sound name still
            // speaks.
            if (cues.Name.Length == 0)
                continue;

            var sound = _AudioService.PlaySound3D(cues.Name, forceSingle: false, rise: false, World.PositionOf(ability));
            sound?.Following = _ECSViewService?.GetEntityView(owner)?.Transform;
        }
    }
}
