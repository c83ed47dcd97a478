namespace Quill.Messaging;

/// <summary>Checks a decoded message before a handler sees it: it must be complete, with finite amounts and of modest size.</summary>
public static class MessageCheck
{
    /// <summary>The battle world keeps attached data in a component of this capacity.</summary>
    public const int MaxAttachedBytes = 512;

    const int MaxEffectIdLength = 32;

    /// <summary>Whether handlers can rely on the message. A hit without a list of victims is given an empty one.</summary>
    public static bool Accept(object message) => message switch
    {
        ShootMessage shot => Accept(shot.Data),
        ShootMessageResponse shot => shot.Mines?.TrueForAll(Accept) ?? Accept(shot.Data),
        HitMessage hit => Accept(hit.Data),
        HitMessageResponse hit => Accept(hit.Data),
        ProjectileSyncMessage sync => Accept(sync.ProjectileSyncData),
        ProjectileSyncResponse sync => Accept(sync.ProjectileSyncData),
        LaunchKamikazeMessage launch => launch.Data is not null,
        LaunchKamikazeMessageResponse launch => launch.Data is not null,
        AbilityActivateMessage use => use.Data is not null,
        AbilityActivateMessageResponse use => use.Data is not null,
        ApplyStatusEffectMessage effect => IsEffectId(effect.Data?.EffectId),
        AddStatModificationMessage buff => Accept(buff),
        SpawnHelicopterLandingMessage landing => landing.AliveCopterIndexes is not null,
        UpdatePositionMessage { Position: var at } => float.IsFinite(at.x) && float.IsFinite(at.y) && float.IsFinite(at.z),
        TestGameModeSnapshotUpdate update => update.CheckpointsModeSnapshot is not null,
        _ => true,
    };

    static bool Accept(ShootData? shot) => shot is { AttachedData: null or { Length: <= MaxAttachedBytes } };

    static bool Accept(ProjectileSyncData? sync) => sync is { AttachedData: null or { Length: <= MaxAttachedBytes } };

    static bool Accept(HitMessageData? hit)
    {
        if (hit is null)
            return false;

        hit.HitDamages ??= [];
        return hit.HitDamages.Count <= HitMessageData.MaxVictims
            && hit.HitDamages.TrueForAll(damage => damage is not null && float.IsFinite(damage.DamageAmount));
    }

    static bool Accept(AddStatModificationMessage buff) =>
        buff.ModificationType is >= StatModificationType.NumericPercentage and <= StatModificationType.NumericReplacing
        && Enum.IsDefined(buff.StatType)
        && float.IsFinite(buff.ModificationValue);

    /// <summary>Whether the id can be part of a path, since clients build the path of a template from it.</summary>
    static bool IsEffectId(string? id) =>
        id is { Length: > 0 and <= MaxEffectIdLength } && id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');
}
