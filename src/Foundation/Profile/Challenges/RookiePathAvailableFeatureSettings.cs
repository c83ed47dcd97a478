namespace Zeph.Profile.Challenges;

/// <summary>A part of the port that is hidden from newcomers at first.</summary>
public enum Feature { None, OffersPreview, BattlePassView, RoulettePreview, EventPreview }

/// <param name="ComplitedStageId">Claiming this stage unlocks the feature.</param>
public sealed record FeatureContainer(Feature Feature, string ComplitedStageId);

/// <summary>The stage of the rookie path that unlocks each feature. A feature that is not listed is available from the start.</summary>
[ContentKind]
public sealed class RookiePathAvailableFeatureSettings : DataAsset
{
    public List<FeatureContainer> Features { get; init; } = [];

    /// <summary>If a feature has several entries, the last one counts.</summary>
    public string? StageOf(Feature feature) => Features.FindLast(entry => entry.Feature == feature)?.ComplitedStageId;

    public Feature OpenedBy(string stageId) => Enum.GetValues<Feature>().FirstOrDefault(feature => StageOf(feature) == stageId);
}
