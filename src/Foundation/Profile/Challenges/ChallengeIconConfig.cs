namespace Zeph.Profile.Challenges;

/// <summary>The icon of each challenge, by its id or by a piece of it.</summary>
[ContentKind]
public sealed class ChallengeIconConfig : DataAsset
{
    const string DefaultIcon = "medal";

    public List<Pair> IconById { get; init; } = [];

    /// <summary>An entry for the exact id takes precedence over entries for parts, of which the first match counts.</summary>
    public string GetIcon(string challengeId, string defaultIcon = DefaultIcon)
    {
        var entry = IconById.FindLast(pair => !pair.IsTemplate && pair.ChallengeId == challengeId)
            ?? IconById.Find(pair => pair.IsTemplate && challengeId.Contains(pair.ChallengeId, StringComparison.Ordinal));
        return entry?.IconLinkage ?? defaultIcon;
    }

    /// <param name="IsTemplate">The id is a part, which matches every id that contains it.</param>
    public sealed record Pair(string ChallengeId, string IconLinkage, bool IsTemplate = false);
}
