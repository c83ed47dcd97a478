using Zeph.Items.Stats;

namespace Zeph.Items.Records;

/// <summary>An ability or consumable at one level.</summary>
[ContentKind("Ability")]
public sealed class AbilityItem : Item
{
    public required AbilityConfig Stats { get; init; }

    /// <summary>The data that all levels share. Only the first level contains it.</summary>
    public AbilityCues? Cues { get; init; }

    public override void OnLoaded() => Stats.Id = Id;
}

/// <summary>The names of an ability's sounds and effects; empty for none.</summary>
public sealed record AbilityCues(
    string Sound = "", string UseVoice = "", string ReadyVoice = "", string Effect = "", string EndEffect = "", string EndSound = "");
