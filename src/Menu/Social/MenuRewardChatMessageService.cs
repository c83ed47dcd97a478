namespace Zeph.Social;

/// <summary>Reward announcements through the chat.</summary>
[NotBuilt]
public sealed class MenuRewardChatMessageService;
