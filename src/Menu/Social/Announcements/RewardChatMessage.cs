namespace Zeph.Social.Announcements;

/// <summary>Where a reward came from. Of the announcements that wait, the one with the earliest source is shown first.</summary>
public enum RewardMessageSourceType { Event, RoulettePremium, RouletteNormal, BattlePass }

/// <summary>A notable reward, as it is written in the text of a chat message.</summary>
/// <param name="Version">Of the sender's game.</param>
/// <param name="Hash">The second of the minute in which it was sent.</param>
/// <param name="PlayerNickname">Filled by the receiver.</param>
public sealed record RewardChatMessage(
    RewardMessageSourceType SourceType, string? SourceSeasonId, string? ItemId, int Amount, string? Version, int Hash,
    string? PlayerNickname = null);
