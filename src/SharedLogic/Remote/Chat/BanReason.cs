namespace TamberLib.Remote.Chat;

/// <summary>Why somebody may not write in the chat; the numbers travel to the chat server.</summary>
public enum BanReason { None, Flood, BadWord, UserReported, AdminBan, RichText, Links }
