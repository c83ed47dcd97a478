using Zeph.Items.Stats;

namespace Zeph.Items.Records;

/// <summary>An ability or consumable at one level.</summary>
[ContentKind("Ability")]
public sealed class AbilityItem : Item
{
    public required AbilityConfig Stats { get; init; }

    /// <summary>What all levels share. The first level has it, the others leave it out.</summary>
    public AbilityCues? Cues { get; init; }

    public override void OnLoaded() => Stats.Id = Id;
}

/// <summary>The names of what is heard and seen of an ability; an empty one stands for nothing.</summary>
public sealed record AbilityCues(
    string Sound = "", string UseVoice = "", string ReadyVoice = "", string Effect = "", string EndEffect = "", string EndSound = "");
