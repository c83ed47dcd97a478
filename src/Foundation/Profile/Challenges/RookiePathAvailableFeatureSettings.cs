namespace Zeph.Profile.Challenges;

/// <summary>A part of the port that stays hidden from a newcomer at first.</summary>
public enum Feature { None, OffersPreview, BattlePassView, RoulettePreview, EventPreview }

/// <param name="ComplitedStageId">The stage whose claim opens the feature.</param>
public sealed record FeatureContainer(Feature Feature, string ComplitedStageId);

/// <summary>Which stage of the rookie path opens which feature. One that is not listed is open from the start.</summary>
[ContentKind]
public sealed class RookiePathAvailableFeatureSettings : DataAsset
{
    public List<FeatureContainer> Features { get; init; } = [];

    /// <summary>Of two entries for one feature the later holds.</summary>
    public string? StageOf(Feature feature) => Features.FindLast(entry => entry.Feature == feature)?.ComplitedStageId;

    public Feature OpenedBy(string stageId) => Enum.GetValues<Feature>().FirstOrDefault(feature => StageOf(feature) == stageId);
}
