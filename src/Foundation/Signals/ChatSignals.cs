using TamberLib.Remote.Chat;
using Zeph.Online.Chat;

namespace Zeph.Signals;

/// <summary>The chat has connected or lost its connection.</summary>
public readonly record struct ChatConnectedSignal(bool Connected);

/// <summary>A channel has been joined.</summary>
public readonly record struct JoinChatChannelSignal(string Channel);

/// <summary>A channel has been left.</summary>
public readonly record struct LeaveChatChannelSignal(string Channel);

/// <summary>The users of a channel have arrived; carries the tokens of the new and of the known ones.</summary>
public readonly record struct ChannelUsersListUpdateSignal(
    string Channel, IReadOnlySet<string> NewUsers, IReadOnlySet<string> UpdatedUsers);

/// <summary>The history of a channel has been merged into its messages.</summary>
public readonly record struct ChatChannelHistoryUpdated(string Channel);

/// <summary>The history of the conversation with this client has been merged into its messages.</summary>
public readonly record struct ChatPrivateHistoryUpdatedSignal(ClientInfo ClientInfo);

/// <summary>A message not seen before has been added to a channel.</summary>
public readonly record struct NewChannelMessageSignal(string Channel, ChatMessageData Message);

/// <summary>A message not seen before has been added to the conversation with this client.</summary>
public readonly record struct NewPrivateMessageSignal(ClientInfo ClientInfo, ChatMessageData Message);

/// <summary>The player has become a moderator or no longer is one.</summary>
public readonly record struct ModeratorStateUpdatedNotificationSignal(bool moderatorActive);

/// <summary>The chat server has banned this client.</summary>
public readonly record struct OnBanGrantedSignal(BanReason Reason, int TimeInSeconds);

/// <summary>The player turned out to be banned, with the time left; a ban just granted has no channel.</summary>
public readonly record struct BanChatSignal(string? Channel, BanReason Reason, float TimeInSeconds);

/// <summary>A message has not been sent because the player is banned.</summary>
public readonly record struct BanChatNotificationSignal(BanReason BanReason);

/// <summary>A report about a player has been sent.</summary>
public readonly record struct ReportSendNotificationSignal;

/// <summary>The player has tried to report somebody a second time in one channel.</summary>
public readonly record struct ReportBlockedNotificationSignal;
