namespace Zeph.Profile.Challenges;

/// <summary>The icon of each challenge, by its id or by a piece of it.</summary>
[ContentKind]
public sealed class ChallengeIconConfig : DataAsset
{
    const string DefaultIcon = "medal";

    public List<Pair> IconById { get; init; } = [];

    /// <summary>An entry for the very id goes before the pieces, of which the first that fits holds.</summary>
    public string GetIcon(string challengeId, string defaultIcon = DefaultIcon)
    {
        var entry = IconById.FindLast(pair => !pair.IsTemplate && pair.ChallengeId == challengeId)
            ?? IconById.Find(pair => pair.IsTemplate && challengeId.Contains(pair.ChallengeId, StringComparison.Ordinal));
        return entry?.IconLinkage ?? defaultIcon;
    }

    /// <param name="IsTemplate">The id is a piece, which fits every id that holds it.</param>
    public sealed record Pair(string ChallengeId, string IconLinkage, bool IsTemplate = false);
}
