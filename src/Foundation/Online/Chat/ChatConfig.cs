namespace Zeph.Online.Chat;

/// <summary>The limits of the chat. Times are in seconds.</summary>
[ContentKind]
public sealed class ChatConfig : DataAsset
{
    /// <summary>Each message uses up one of a channel's charges, which returns after the reset time.</summary>
    public int SendMessageChargeCount { get; init; } = 3;
    public int SendMessageChargeResetTime { get; init; } = 1;
    public int RewardChatMessageShowDuration { get; init; } = 3;
}
