namespace TamberLib.Remote.Chat;

/// <summary>Why a player may not write in the chat; the numbers are sent to the chat server.</summary>
public enum BanReason { None, Flood, BadWord, UserReported, AdminBan, RichText, Links }
