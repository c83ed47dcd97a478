using LiteNetLib;

namespace TamberLib.Remote.Chat;

/// <summary>What the chat's clients and its server agree on.</summary>
public static class Consts
{
    /// <summary>Tells the chat's connections from strays; it is no secret.</summary>
    public const string ChatAppId = "RORido";
    public const int ChatPort = 8001;
    public const DeliveryMethod DefaultDeliveryMethod = DeliveryMethod.ReliableOrdered;

    /// <summary>Room for the largest history or list of participants.</summary>
    public const int MostFragments = 128;

    public const int LongestMessage = 220;
    public const int ChatChannelHistorySize = 20;

    public const int FloodMessagesPerMinute = 60;
    public const int FloodDataPerMinute = 20_000;

    /// <summary>So many messages during a ban for flooding raise its level.</summary>
    public const int FloodInBanMessageCountLevelUp = 5;
    public const int FloodMaxLevel = 9;

    /// <summary>So many findings of the word filter bring a ban.</summary>
    public const int BadMessageLimit = 4;

    /// <summary>The cipher for servers that want one, from its key in hexadecimal.</summary>
    public static XteaCipher Init(string key) => new(Convert.FromHexString(key));

    /// <summary>The beginning of a text, without half a pair of surrogates at its end.</summary>
    public static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
}
