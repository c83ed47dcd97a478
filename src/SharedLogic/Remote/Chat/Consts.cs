using LiteNetLib;

namespace TamberLib.Remote.Chat;

/// <summary>Constants that the chat's clients and its server must agree on.</summary>
public static class Consts
{
    /// <summary>Tells the chat's connections from stray ones; it is not secret.</summary>
    public const string ChatAppId = "RORido";
    public const int ChatPort = 8001;
    public const DeliveryMethod DefaultDeliveryMethod = DeliveryMethod.ReliableOrdered;

    /// <summary>Room for the largest history or list of participants.</summary>
    public const int MaxFragments = 128;

    public const int MaxMessageLength = 220;
    public const int ChatChannelHistorySize = 20;

    public const int FloodMessagesPerMinute = 60;
    public const int FloodDataPerMinute = 20_000;

    /// <summary>After this many messages during a ban for flooding, the ban goes up a level.</summary>
    public const int FloodInBanMessageCountLevelUp = 5;
    public const int FloodMaxLevel = 9;

    /// <summary>The word filter bans a player after this many hits.</summary>
    public const int BadMessageLimit = 4;

    /// <summary>The cipher for servers that require one, created from its hexadecimal key.</summary>
    public static XteaCipher Init(string key) => new(Convert.FromHexString(key));

    /// <summary>The beginning of a text, without half a surrogate pair at its end.</summary>
    public static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
}
